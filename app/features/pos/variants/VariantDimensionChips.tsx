/*
 * Draws one option's values as a radio group and works out, for each value, what the user would
 * get by picking it. The other choices in `pick` are held fixed, so a chip's stock, price and
 * availability change as other options are chosen. Clicks go to `onChoose`; no choice is stored
 * here, so the marked chip changes when a new `pick` comes in.
 */
import { variantText } from '@torvi/contracts';
import { moveWithArrows, tabStop } from '@torvi/ui';
import { type MouseEvent, useId } from 'react';
import { ColorChip } from './ColorChip.tsx';
import { colorSwatch } from './colorSwatch.ts';
import type { VariantPick } from './useVariantPick.ts';
import { ValueChip } from './ValueChip.tsx';
import { type ChoiceGroup, matchingVariants, totalStock, variantPrices } from './variantChoice.ts';

interface VariantDimensionChipsProps {
  pick: VariantPick;
  group: ChoiceGroup;
  onChoose: (value: string, isByKey: boolean) => void;
}

/**
 * Lets the user choose a value of one option, such as a size. Each value shows the stock that it has in combination
 * with the other choices.
 */
export function VariantDimensionChips({ pick, group, onChoose }: VariantDimensionChipsProps) {
  const { product, choices, choice, sellsWithoutStock } = pick;
  const headingId = useId();
  const { index, kind, label, values } = group;
  // Looks at all active variants of the product: if they cost the same, no chip shows a price.
  const pricesDiffer = variantPrices(product, choices.variants).length > 1;

  const offers = values.map((value) => {
    // `set` replaces this option's value in a copy of the choices. With M and Preto chosen, the
    // chip for G looks for G with Preto.
    const variants = matchingVariants(choices, new Map(choice).set(index, value));
    const stock = totalStock(variants);
    const exists = variants.length > 0;
    const isOutOfStock = product.manageStock && stock === 0;
    // A price fits on the chip if its variants share it. Matches at 5990 and 6990 cents leave 6990
    // in `otherPrices`, so the chip shows none.
    const [price, ...otherPrices] = variantPrices(product, variants);
    return {
      value,
      label: kind === 'variant' ? (variantText(variants[0]?.name) ?? '') : value,
      stock: product.manageStock && exists ? stock : undefined,
      priceCents: pricesDiffer && otherPrices.length === 0 ? price : undefined,
      isOutOfStock,
      disabled: !exists || (isOutOfStock && !sellsWithoutStock),
    };
  });
  const chosen = offers.find(({ value }) => value === choice.get(index));
  const reachable = tabStop(offers, chosen?.value);

  return (
    <section className="grid gap-2.5">
      <h3 id={headingId} className="text-label font-medium">
        {label}
        {chosen && (
          <>
            : <span className="font-normal text-ink-2">{chosen.label}</span>
          </>
        )}
      </h3>
      <div
        role="radiogroup"
        aria-labelledby={headingId}
        onKeyDown={moveWithArrows}
        className="flex flex-wrap gap-2"
      >
        {offers.map(({ value, label, stock, priceCents, isOutOfStock, disabled }) => {
          const swatch = kind === 'color' ? colorSwatch(value) : undefined;
          const chip = {
            isChosen: value === chosen?.value,
            isOutOfStock,
            disabled,
            tabIndex: value === reachable ? 0 : -1,
            // `detail` is 0 if the click came from the keyboard.
            onClick: ({ detail }: MouseEvent) => onChoose(value, detail === 0),
          };
          // A colour name without a known swatch falls back to a text chip, still without a price.
          return swatch ? (
            <ColorChip key={value} value={value} swatch={swatch} {...chip} />
          ) : (
            <ValueChip
              key={value}
              label={label}
              stock={stock}
              unit={product.unit}
              priceCents={kind === 'color' ? undefined : priceCents}
              {...chip}
            />
          );
        })}
      </div>
    </section>
  );
}
