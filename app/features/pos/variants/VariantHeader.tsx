/*
 * Shows the product's picture, price and stock, and follows the pick as it becomes complete. Until
 * then the price is the lowest of the variants and the stock is their total; afterwards both
 * belong to the chosen variant or to the plain product. A shortfall takes the place of the code
 * and stock line, and the `Spoken` text repeats the result together with the variant's name.
 */
import {
  chargedPriceCents,
  formatQuantity,
  isFractionalUnit,
  joined,
  variantText,
} from '@torvi/contracts';
import { cx, PriceTag, Spoken, Thumbnail } from '@torvi/ui';
import type { RefObject } from 'react';
import type { VariantPick } from './useVariantPick.ts';
import { totalStock, variantPrices } from './variantChoice.ts';

interface VariantHeaderProps {
  pick: VariantPick;
  pictureRef: RefObject<HTMLSpanElement | null>;
}

export function VariantHeader({ pick, pictureRef }: VariantHeaderProps) {
  const { product, choices, variant, isComplete } = pick;
  // Empty for a product without variants, where `Math.min` would give Infinity. Such a product
  // counts as complete, so that branch isn't reached.
  const prices = variantPrices(product, choices.variants);
  const shortfall = shortfallText(pick);
  const shortfallTone = pick.sellsWithoutStock ? 'text-warning' : 'text-danger';
  // A variant with its own price hides the crossed-out product price, which would be no comparison
  // for it.
  const hasOwnPrice = variant != null && variant.priceCents !== null;

  return (
    <div className="flex min-h-17 items-center gap-3.5">
      <span ref={pictureRef} data-flight-source className="shrink-0">
        <Thumbnail name={product.name} src={product.thumbUrl} size={64} />
      </span>
      <div className="min-w-0">
        <p>
          {!isComplete && prices.length > 1 && (
            <span className="text-label text-ink-3">a partir de </span>
          )}
          <PriceTag
            size="lg"
            cents={isComplete ? chargedPriceCents(product, variant) : Math.min(...prices)}
            oldCents={product.promoPriceCents && !hasOwnPrice ? product.priceCents : null}
          />
          {isFractionalUnit(product.unit) && (
            <span className="text-label text-ink-3">/{product.unit}</span>
          )}
        </p>
        <p className={cx('text-label', shortfall ? shortfallTone : 'text-ink-3')}>
          {shortfall ?? joined(' · ', [product.code, stockText(pick)])}
        </p>
        <Spoken>
          {isComplete && joined(', ', [variantText(variant?.name), shortfall ?? stockText(pick)])}
        </Spoken>
      </div>
    </div>
  );
}

/**
 * With stock control on, an undefined `stock` means that a choice is missing, hence the total. A
 * negative stock is shown as 0.
 */
function stockText({ product: { manageStock, unit }, choices, stock }: VariantPick) {
  if (!manageStock) return undefined;
  if (stock !== undefined) return `${formatQuantity(Math.max(stock, 0), unit)} em estoque`;
  return `${formatQuantity(totalStock(choices.variants), unit)} em estoque no total`;
}

/**
 * Returns a warning if the quantity exceeds the stock. Undefined: there is enough. The warning replaces the stock text,
 * so that the buttons below don't move.
 */
function shortfallText({ product, variant, stock, quantity, sellsWithoutStock }: VariantPick) {
  // Asking for exactly what is left is fine: 3 of 3 gives no warning, 4 of 3 does.
  if (stock === undefined || quantity <= stock) return undefined;
  const none = variant ? 'Sem estoque desta variação.' : 'Sem estoque.';
  const left = stock > 0 ? `Só tem ${formatQuantity(stock, product.unit)} em estoque.` : none;
  const advice = sellsWithoutStock
    ? 'A venda pode ser feita e o estoque fica negativo.'
    : 'Ajuste a quantidade.';
  return `${left} ${advice}`;
}
