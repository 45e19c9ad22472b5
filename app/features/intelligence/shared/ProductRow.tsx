import { countLabel, type ProductMatrixItem, titleCaseIfAllCaps } from '@torvi/contracts';
import { cx, Thumbnail } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { FactLine } from '#core/page/FactLine.tsx';

interface ProductRowProps {
  product: Pick<ProductMatrixItem, 'productId' | 'name' | 'imageUrl'> &
    Partial<Pick<ProductMatrixItem, 'categoryName' | 'orders'>>;
  /** What the row is about, in place of the category and the orders. */
  variant?: string | null | undefined;
  /** By itself the row leads to the product's first page. */
  to?: string | undefined;
  /** Before its picture. */
  mark?: ReactNode;
  /** There is little to say about it yet. */
  faded?: boolean | undefined;
  /** Beside its name, where there is room. */
  badge?: ReactNode;
  /** What the columns tell, for screens that have no room for them. */
  narrowFacts: readonly (string | false)[];
  /** Gives the columns their widths. */
  className: string;
  /** The other columns. */
  children: ReactNode;
}

/** A product and its figures. The whole row leads to the product. */
export function ProductRow({
  product: { productId, name, imageUrl, categoryName = null, orders = 0 },
  variant,
  to = paths.product(productId),
  mark,
  faded,
  badge,
  narrowFacts,
  className,
  children,
}: ProductRowProps) {
  return (
    <Link
      to={to}
      className={cx(
        'grid grid-cols-[minmax(0,1fr)_auto] items-center gap-x-4 px-4 py-2.5 -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 sm:px-5 lg:min-h-15 lg:py-2',
        className,
      )}
    >
      <span className="flex min-w-0 items-center gap-3">
        {mark}
        <Thumbnail
          name={name}
          src={imageUrl}
          size={40}
          rounded="lg"
          // Initials have to be read.
          className={cx(faded && imageUrl && 'opacity-70')}
        />
        <span className="min-w-0 text-caption text-ink-3">
          <span className="flex items-center gap-2">
            <span className="min-w-0 wrap-anywhere font-medium text-body text-ink max-lg:line-clamp-2 lg:cut">
              {name}
            </span>
            {badge && <span className="max-xl:hidden">{badge}</span>}
          </span>
          <span className="block">
            {variant ?? (
              <FactLine
                facts={[
                  categoryName && titleCaseIfAllCaps(categoryName),
                  orders > 0 && countLabel(orders, 'pedido', 'pedidos'),
                ]}
              />
            )}
          </span>
          <span className="block lg:hidden">
            <FactLine facts={narrowFacts} />
          </span>
        </span>
      </span>
      {children}
    </Link>
  );
}

interface ColumnHeadsProps {
  /** Gives the heads the widths of the columns. */
  className: string;
  /** One for each column. */
  children: ReactNode;
}

/** The names of the columns for the eye: every figure says its own. */
export const ColumnHeads = ({ className, children }: ColumnHeadsProps) => (
  <div
    aria-hidden="true"
    className={cx(
      'grid gap-x-4 border-line border-t px-5 py-2.5 text-right text-caption text-ink-3 *:first:text-left first:border-t-0 max-lg:hidden',
      className,
    )}
  >
    {children}
  </div>
);

interface RowFigureProps {
  /** The name of its column. */
  label: string;
  children: ReactNode;
  note?: string | undefined;
  /** Phones show it too. */
  always?: boolean | undefined;
  /** Steps back behind the others, or is a word for what is not known. */
  quiet?: boolean | undefined;
}

export function RowFigure({ label, children, note, always, quiet }: RowFigureProps) {
  return (
    <span className={cx('text-right tabular-nums', !always && 'max-lg:hidden')}>
      <span className="sr-only">{label}: </span>
      <span
        className={cx(
          'block',
          quiet ? 'text-ink-3 text-label' : 'font-figures font-semibold text-figure-md',
        )}
      >
        {children}
      </span>
      {note && <span className="block text-caption text-ink-3 max-lg:hidden">{note}</span>}
    </span>
  );
}
