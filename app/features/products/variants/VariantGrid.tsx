import { countLabel, type FieldMessages } from '@torvi/contracts';
import { Button, toast, useMediaQuery } from '@torvi/ui';
import { useSteadyCallback } from '#core/browser/useSteadyCallback.ts';
import { formatStockQty } from '#core/quantity/quantities.ts';
import { generateSkus } from '../form/generateSkus.ts';
import type { ProductFormVariant } from '../form/productForm.ts';
import { VariantList } from './VariantList.tsx';
import { VariantTable } from './VariantTable.tsx';
import { type ServerStock, totalBalance } from './variantBalance.ts';
import type { VariantRowSettings } from './variantRow.ts';

interface VariantGridProps extends VariantRowSettings {
  variants: readonly ProductFormVariant[];
  onChange: (variants: ProductFormVariant[]) => void;
  productCode: string;
  productName: string;
  serverStock: ServerStock;
  errors: FieldMessages | undefined;
}

/** One row per combination: a table where it has room, elsewhere a list that opens into a sheet. */
export function VariantGrid({
  variants,
  onChange,
  productCode,
  productName,
  serverStock,
  errors,
  onAdjustStock,
  ...settings
}: VariantGridProps) {
  'use memo';
  const hasRoom = useMediaQuery('(min-width: 80rem)');
  const { manageStock, unit, readOnly } = settings;

  const changeRow = useSteadyCallback((changed: ProductFormVariant) =>
    onChange(variants.map((variant) => (variant.key === changed.key ? changed : variant))),
  );
  const adjustStock = useSteadyCallback((variantId: string) => onAdjustStock?.(variantId));

  function fillSkus() {
    onChange(generateSkus(variants, { code: productCode, name: productName }));
    toast.success('SKUs preenchidos');
  }

  const total = formatStockQty(totalBalance(variants, serverStock), unit);
  const Rows = hasRoom ? VariantTable : VariantList;
  return (
    <section className="border-t border-line">
      <header className="flex min-h-14 items-center justify-between gap-3 px-4 py-2.5 sm:px-5">
        <h3 className="text-label font-semibold">
          Grade · {countLabel(variants.length, 'combinação', 'combinações')}
          {manageStock && (
            <span className="font-normal text-ink-3 max-sm:block"> ({total} no total)</span>
          )}
        </h3>
        {!readOnly && (
          <Button variant="outline" size="sm" onClick={fillSkus}>
            Gerar SKUs
          </Button>
        )}
      </header>
      <Rows
        {...settings}
        variants={variants}
        serverStock={serverStock}
        errors={errors}
        onChange={changeRow}
        onAdjustStock={onAdjustStock && adjustStock}
      />
    </section>
  );
}
