/*
 * Lists the variants as rows and shares one detail sheet between them. A tap sends the row's key
 * to `open`, and each render looks the variant up again by that key. The sheet therefore shows
 * edits as they come back in `variants`, and goes away if its variant does.
 */
import { useState } from 'react';
import { useSteadyCallback } from '#core/browser/useSteadyCallback.ts';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import { VariantDetailSheet } from './VariantDetailSheet.tsx';
import { VariantListRow } from './VariantListRow.tsx';
import type { VariantRowsProps } from './VariantTable.tsx';
import { savedBalance } from './variantBalance.ts';
import { codeFaults } from './variantRow.ts';

/** Lists the variants on screens that are too narrow for the table. */
export function VariantList({ variants, serverStock, errors, ...row }: VariantRowsProps) {
  // Holds the key and not the variant, because each edit replaces the variant's object.
  const [openKey, setOpenKey] = useState<string>();
  const [isOpen, setOpen] = useState(false);
  // The key isn't reset when the sheet closes, so that its content stays visible during the animation.
  const shown = variants.find((variant) => variant.key === openKey);

  // The row passes its own key, so that all memoised rows can share this one function.
  const open = useSteadyCallback((key: string) => {
    setOpenKey(key);
    setOpen(true);
  });

  return (
    <div>
      <RowBlocks rows={variants} as="ul" rowHeight={61}>
        {(variant) => (
          <VariantListRow
            key={variant.key}
            variant={variant}
            balance={savedBalance(variant, serverStock)}
            basePriceCents={row.basePriceCents}
            manageStock={row.manageStock}
            unit={row.unit}
            {...codeFaults(errors, variants.indexOf(variant))}
            onOpen={open}
          />
        )}
      </RowBlocks>
      {shown && (
        <VariantDetailSheet
          {...row}
          {...codeFaults(errors, variants.indexOf(shown))}
          variant={shown}
          balance={savedBalance(shown, serverStock)}
          open={isOpen}
          onClose={() => setOpen(false)}
        />
      )}
    </div>
  );
}
