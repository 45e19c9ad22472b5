import { formatQuantity, type PosProduct, type PosVariant, roundQty } from '@torvi/contracts';
import { PriceTag, Thumbnail } from '@torvi/ui';
import type { RefObject } from 'react';
import { variantPriceCents, variantPrices } from './variantChoice.ts';

interface VariantHeaderProps {
  product: PosProduct;
  variants: readonly PosVariant[];
  chosen: PosVariant | undefined;
  pictureRef: RefObject<HTMLSpanElement | null>;
}

/** What the choice costs and how much of it there is. */
export function VariantHeader({ product, variants, chosen, pictureRef }: VariantHeaderProps) {
  const prices = variantPrices(product, variants);
  const hasOwnPrice = chosen != null && chosen.priceCents !== null;

  return (
    <div className="flex items-center gap-3.5">
      <span ref={pictureRef} data-flight-source className="shrink-0">
        <Thumbnail name={product.name} src={product.thumbUrl} size={64} />
      </span>
      <div className="min-w-0">
        <p>
          {!chosen && prices.length > 1 && (
            <span className="text-label text-ink-3">a partir de </span>
          )}
          <PriceTag
            size="lg"
            cents={chosen ? variantPriceCents(product, chosen) : Math.min(...prices)}
            oldCents={product.promoPriceCents && !hasOwnPrice ? product.priceCents : null}
          />
        </p>
        <p className="text-label text-ink-3">
          {[product.code, stockText(product, variants, chosen)].filter(Boolean).join(' · ')}
        </p>
      </div>
    </div>
  );
}

function stockText(
  { manageStock }: PosProduct,
  variants: readonly PosVariant[],
  chosen: PosVariant | undefined,
) {
  if (!manageStock) return undefined;
  if (chosen) return `${formatQuantity(Math.max(chosen.stock, 0))} em estoque`;
  const total = roundQty(variants.reduce((sum, { stock }) => sum + stock, 0));
  return `${formatQuantity(Math.max(total, 0))} em estoque no total`;
}
