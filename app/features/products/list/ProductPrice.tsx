import type { ProductListItem } from '@torvi/contracts';
import { Money } from '#core/money/Money.tsx';

interface ProductPriceProps {
  product: Pick<ProductListItem, 'priceCents' | 'promoPriceCents'>;
  className?: string | undefined;
}

/** What the product sells for today, beside its usual price while that is higher. */
export function ProductPrice({ product, className }: ProductPriceProps) {
  const { priceCents, promoPriceCents } = product;
  const isReduced = promoPriceCents !== null && promoPriceCents > 0 && promoPriceCents < priceCents;
  return (
    <Money
      cents={isReduced ? promoPriceCents : priceCents}
      oldCents={isReduced ? priceCents : null}
      className={className}
    />
  );
}
