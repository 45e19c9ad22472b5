import { type ProductListItem, promotionPriceCents } from '@torvi/contracts';
import { Money } from '#core/money/Money.tsx';

interface ProductPriceProps {
  product: Pick<ProductListItem, 'priceCents' | 'promoPriceCents'>;
  className?: string | undefined;
}

/** What the product sells for today, beside its usual price while that is higher. */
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
