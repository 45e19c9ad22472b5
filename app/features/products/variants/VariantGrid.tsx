/*
 * Shows a product's variants under a heading with their count and total stock, and fills in their
 * SKUs on request. The variants belong to the parent: a row reports one changed variant, which is
 * put into a new array and sent up through `onChange`. Both layouts get the same props. SKUs take
 * two steps, first an asynchronous search for a prefix and then one change to the whole grid.
 */
import { countLabel, type FieldMessages } from '@torvi/contracts';
import { Button, toast, useMediaQuery } from '@torvi/ui';
import { useSteadyCallback } from '#core/browser/useSteadyCallback.ts';
import { formatStockQty } from '#core/quantity/quantities.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { isCodePrefixTaken } from '../api/products.ts';
import { generateSkus, skuPrefix } from '../form/generateSkus.ts';
import type { ProductFormVariant } from '../form/productForm.ts';
import { VariantList } from './VariantList.tsx';
import { VariantTable } from './VariantTable.tsx';
import { type ServerStock, totalBalance } from './variantBalance.ts';
import type { VariantRowSettings } from './variantRow.ts';

interface VariantGridProps extends VariantRowSettings {
  variants: readonly ProductFormVariant[];
  onChange: (variants: ProductFormVariant[]) => void;
  /** Undefined: the product isn't saved yet. */
  productId: string | undefined;
  productCode: string;
  productName: string;
  serverStock: ServerStock;
  errors: FieldMessages | undefined;
}

/** Shows all variants: as an editable table on wide screens, otherwise as a list that opens each variant in a sheet. */
export function VariantGrid({
  variants,
  onChange,
  productId,
  productCode,
  productName,
  serverStock,
  errors,
  onAdjustStock,
  ...settings
}: VariantGridProps) {
  'use memo';
  // In a media query, 80rem is 1280 px at the usual font size of 16 px.
  const hasRoom = useMediaQuery('(min-width: 80rem)');
  const { manageStock, unit, readOnly } = settings;

  // Matches by `key`, because a variant that isn't saved yet has no `id`. The other variants stay
  // the same objects, which lets their memoised rows skip rendering.
  const changeRow = useSteadyCallback((changed: ProductFormVariant) =>
    onChange(variants.map((variant) => (variant.key === changed.key ? changed : variant))),
  );
  // Handed to the rows only if `onAdjustStock` exists, since they take its absence to mean that
  // stock can't be moved.
  const adjustStock = useSteadyCallback((variantId: string) => onAdjustStock?.(variantId));

  const fillSkus = useSteadyCallback((prefix: string) => {
    onChange(generateSkus(variants, prefix));
    toast.success('SKUs preenchidos');
  });
  // Only finds the prefix. The grid stays untouched until `fillSkus` runs on success.
  const filling = useExclusiveMutation({
    mutationFn: () =>
      skuPrefix({ code: productCode, name: productName }, (start) =>
        isCodePrefixTaken(start, productId),
      ),
  });

  // Adds up saved balances and typed stock: 4 saved pieces of P and 3 typed for M give "7 un".
  const total = formatStockQty(totalBalance(variants, serverStock), unit);
  // Crossing the width limit mounts the other component, so an open detail sheet disappears, but
  // edits stay because the parent holds them.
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
          <Button
            variant="outline"
            size="sm"
            loading={filling.isPending}
            onClick={() => filling.mutate(undefined, { onSuccess: (prefix) => fillSkus(prefix) })}
          >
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
