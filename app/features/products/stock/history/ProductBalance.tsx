/*
 * Renders the card with the current balance of a product or of one of its variants. The variant id
 * comes from outside and may match no variant of the product, so the card tells three cases apart:
 * no variant chosen, a variant found, and a variant that is gone.
 */
import type { Product } from '@torvi/contracts';
import { Card, cx, Skeleton, Thumbnail } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { formatStockQty } from '#core/quantity/quantities.ts';

interface ProductBalanceProps {
  product: Product;
  /** Id of the chosen variant. Empty: all variants. */
  variantId: string;
}

export function ProductBalance({ product, variantId }: ProductBalanceProps) {
  const variant = product.variants.find(({ id }) => id === variantId);
  // An empty id is a choice of all variants, not a missing one. An id such as "v9" that no variant
  // has counts as deleted.
  const isGone = variantId !== '' && !variant;
  // A deleted variant also falls back to the product's stock here, so the isGone test below is
  // needed to show a dash and not the balance of the whole product. A balance of 0 or less is
  // shown in the danger colour.
  const { stock } = variant ?? product;
  return (
    <Card className="flex items-center gap-3 p-3 sm:p-4">
      <Thumbnail name={product.name} src={product.thumbUrl} size={52} />
      <div className="min-w-0 grow">
        <Link
          to={paths.productStock(product.id)}
          className="line-clamp-2 font-semibold hover:underline"
        >
          {product.name}
        </Link>
        <p className="cut text-caption text-ink-3">
          {isGone ? 'Variação excluída' : subjectOf(product, variant)}
        </p>
      </div>
      <p className="shrink-0 text-right">
        <span className="block text-caption text-ink-3">Saldo atual </span>
        {product.manageStock && !isGone ? (
          <span
            className={cx(
              'font-figures text-figure-lg font-semibold tabular-nums',
              stock <= 0 && 'text-danger',
            )}
          >
            {formatStockQty(stock, product.unit)}
          </span>
        ) : (
          '–'
        )}
      </p>
    </Card>
  );
}

function subjectOf(product: Product, variant: { name: string } | undefined): string {
  // The order matters: a found variant comes first, then the note for all variants, and the
  // category is for products that have none.
  if (variant) return `Variação ${variant.name}`;
  if (product.variants.length > 0) return 'Todas as variações';
  return product.categoryName ?? 'Sem categoria';
}

/**
 * Copies the layout of the card; size-13 is 52 px, the size of the real thumbnail.
 */
export function BalanceSkeleton() {
  return (
    <Card className="flex items-center gap-3 p-3 sm:p-4">
      <Skeleton className="size-13 shrink-0 rounded-xl" />
      <span className="grid grow gap-2">
        <Skeleton className="h-4 w-1/2" />
        <Skeleton className="h-3 w-1/3" />
      </span>
      <Skeleton className="h-6 w-16" />
    </Card>
  );
}
