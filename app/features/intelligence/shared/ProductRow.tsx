import { countLabel, type ProductMatrixItem, titleCaseIfAllCaps } from '@torvi/contracts';
import { cx, Thumbnail } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { FactLine } from '#core/page/FactLine.tsx';

interface ProductRowProps {
  product: Pick<ProductMatrixItem, 'productId' | 'name' | 'imageUrl'> &
    Partial<Pick<ProductMatrixItem, 'categoryName' | 'orders'>>;
  /** Text in place of the category and number of orders, such as the name of a variant. */
  variant?: string | null | undefined;
  /** Path that the row links to. Undefined: the product's own page. */
  to?: string | undefined;
  /** Content before the picture, such as a rank. */
  mark?: ReactNode;
  /** Whether the picture is faded, for products with too little data. */
  faded?: boolean | undefined;
  badge?: ReactNode;
  /** Figures as text, for screens that are too narrow for columns. */
  narrowFacts: readonly (string | false)[];
  /** Classes that set the widths of the columns. */
  className: string;
  /** Cells of all columns after the first. */
  children: ReactNode;
}

/** Shows a product and its figures as a row of columns. The whole row links to the product. */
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
          // Initials in place of a picture aren't faded, because they must stay readable.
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
  /** Classes that set the widths of the columns, the same as for the rows. */
  className: string;
  /** One element for each column. */
  children: ReactNode;
}

/** Shows the column headings. Screen readers ignore them, because each figure has its own label. */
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
  /** Name of the column, for screen readers. */
  label: string;
  children: ReactNode;
  note?: string | undefined;
  /** Whether the figure is also shown on phones. */
  always?: boolean | undefined;
  /** Whether the figure is less prominent, because it is less important or unknown. */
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
