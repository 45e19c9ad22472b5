import { type ProductListItem, promotionPriceCents } from '@torvi/contracts';
import { Money } from '#core/money/Money.tsx';

interface ProductPriceProps {
  product: Pick<ProductListItem, 'priceCents' | 'promoPriceCents'>;
  className?: string | undefined;
}

/** Shows the current price. During a promotion, the normal price stands beside it. */
export function ProductPrice({ product, className }: ProductPriceProps) {
  const promotion = promotionPriceCents(product);
  return (
    <Money
      cents={promotion ?? product.priceCents}
      oldCents={promotion && product.priceCents}
      className={className}
    />
  );
}
