import type { Product } from '@torvi/contracts';
import { useDeferredValue } from 'react';
import { applyMovementToForm } from '../form/applyMovementToForm.ts';
import type { ManualMovementKind } from '../shared/movements/manualMovements.ts';
import { StockMovementSheet } from '../shared/movements/StockMovementSheet.tsx';
import { movementTarget } from './movementTarget.ts';
import type { ProductForm } from './state/useProductForm.ts';

interface ProductMovementSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  product: Product | undefined;
  form: Pick<ProductForm, 'get' | 'set' | 'values'>;
  type: ManualMovementKind;
  variantKey?: string | undefined;
}

/** Books a stock movement of a saved product. For a new product, changes the initial stock in the form. */
export function ProductMovementSheet({
  product,
  form,
  type,
  variantKey,
  ...sheet
}: ProductMovementSheetProps) {
  // Deferred, so that this sheet, which is usually closed, doesn't slow down typing in the form.
  const values = useDeferredValue(form.values);
  return (
    <StockMovementSheet
      {...sheet}
      target={movementTarget(product, values, variantKey ?? null)}
      initialType={type}
      onDraftSubmit={
        product
          ? undefined
          : (movement) => form.set(applyMovementToForm(form.get().values, movement))
      }
    />
  );
}
