/*
 * Groups the classified products by class and shows a card with advice and a product table for
 * each group. Groups follow the shared class order, and a chosen class narrows them to one. Within
 * a group, products keep the order they have in the matrix. The flag that says whether shares
 * refer to sales or to pieces is passed down from the matrix to each row, where it only changes
 * the wording.
 */
import {
  formatQuantity,
  matrixClassOrder,
  type ProductMatrix,
  type ProductMatrixClass,
  type ProductMatrixItem,
  percentText,
  piecesLabel,
  productMatrixClasses,
} from '@torvi/contracts';
import { Button, Card, EmptyState, IconTile } from '@torvi/ui';
import { Money } from '#core/money/Money.tsx';
import { useMoney } from '#core/money/useMoney.ts';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import { matrixClassStyles } from '../shared/matrixClasses.tsx';
import { ColumnHeads, ProductRow, RowFigure } from '../shared/ProductRow.tsx';
import { TrendBadge } from './TrendBadge.tsx';

/**
 * The column heads and the rows are separate grids, so they line up only because both use this
 * same template. It has five tracks, one for each head: product, pieces, margin, revenue and
 * trend. A new column needs a new track in both widths. Below `lg` it sets no columns.
 */
const columns =
  'lg:grid-cols-[minmax(0,1fr)_6.5rem_5.25rem_6.75rem_5.25rem] xl:grid-cols-[minmax(0,1fr)_8rem_8rem_9rem_6.5rem]';

interface MatrixClassesProps {
  matrix: ProductMatrix;
  /** Only class to show. Undefined: all classes. */
  selected: ProductMatrixClass | undefined;
  /**
   * Called from the empty state, to leave a class that has no products in this period.
   */
  onShowAll: () => void;
}

/** Lists the products of each class, with advice on what to do with them. */
export function MatrixClasses({ matrix, selected, onShowAll }: MatrixClassesProps) {
  const { items, comparesSales } = matrix;
  // The order comes from `matrixClassOrder`, not from the items. Empty classes are removed last,
  // so the check below can tell a chosen class without products from one that has some.
  const classes = matrixClassOrder
    .filter((value) => !selected || value === selected)
    .map((value) => ({ value, products: items.filter((item) => item.class === value) }))
    .filter(({ products }) => products.length > 0);

  // Only a chosen class gets this message. It offers the way back to all classes, because
  // otherwise the filter would leave an empty space without explanation.
  if (selected && classes.length === 0) {
    return (
      <Card>
        <EmptyState
          compact
          icon={matrixClassStyles[selected].icon}
          title={`Nenhum produto em ${productMatrixClasses[selected].plural} neste período`}
          description="Troque o período ou veja todas as classes."
          actions={
            <Button variant="outline" onClick={onShowAll}>
              Ver todas
            </Button>
          }
        />
      </Card>
    );
  }
  // Without a filter and without products this gives `false`, which React renders as nothing.
  return (
    classes.length > 0 && (
      <section aria-label="Produtos por classe" className="grid grid-cols-1 gap-4">
        {classes.map(({ value, products }) => (
          <ClassCard key={value} value={value} products={products} comparesSales={comparesSales} />
        ))}
      </section>
    )
  );
}

interface ClassCardProps {
  value: ProductMatrixClass;
  products: readonly ProductMatrixItem[];
  /**
   * True if shares count sales, false if they count pieces.
   */
  comparesSales: boolean;
}

/**
 * Takes the texts from the contracts package and the icon and tone from the local styles, both
 * looked up by class. The number beside the title is the length of the filtered list, so it
 * matches the rows below it.
 */
function ClassCard({ value, products, comparesSales }: ClassCardProps) {
  const { plural, summary, recommendation } = productMatrixClasses[value];
  const { icon, tone } = matrixClassStyles[value];
  return (
    <Card>
      <header className="grid gap-x-6 gap-y-2.5 p-4 text-ink-2 text-label sm:px-5 lg:grid-cols-[minmax(0,5fr)_minmax(0,7fr)] lg:items-center">
        <div className="flex items-center gap-3">
          <IconTile tone={tone} className="size-9 rounded-lg [&_svg]:size-4.5">
            {icon}
          </IconTile>
          <div>
            <h2 className="font-semibold text-ink text-title">
              {plural}{' '}
              <span className="font-normal text-ink-3 tabular-nums">{products.length}</span>
            </h2>
            <p>{summary}</p>
          </div>
        </div>
        <p>
          <b className="font-semibold text-ink">O que fazer:</b> {recommendation}
        </p>
      </header>
      <ColumnHeads className={columns}>
        <span>Produto</span>
        <span>Peças</span>
        <span>Margem</span>
        <span>Receita</span>
        <span>Tendência</span>
      </ColumnHeads>
      <RowBlocks rows={products} as="ul" rowHeight={61}>
        {(product) => (
          <li key={product.productId} className="border-line border-t">
            <MatrixProductRow product={product} comparesSales={comparesSales} />
          </li>
        )}
      </RowBlocks>
    </Card>
  );
}

interface MatrixProductRowProps {
  product: ProductMatrixItem;
  comparesSales: boolean;
}

/**
 * Gives the figures twice: as a short line of facts for narrow screens and as separate columns.
 * Both use the same formatted share and margin, so they cannot differ.
 */
function MatrixProductRow({ product, comparesSales }: MatrixProductRowProps) {
  const money = useMoney();
  const { quantity, unit, marginPercent, profitCents, revenueCents, avgPriceCents } = product;
  // A product without a share is shown with a share of 0.
  const share = percentText(product.sharePercent ?? 0);
  // Compares with null and not for truthiness, so a margin of 0 is still formatted as a number.
  // Without a margin, the short line leaves it out, while the column shows a quiet "Oculta".
  const margin = marginPercent === null ? undefined : percentText(marginPercent);
  return (
    <ProductRow
      product={product}
      className={columns}
      narrowFacts={[
        `${piecesLabel(quantity, unit)} (${share}${comparesSales ? ' das vendas' : ''})`,
        margin !== undefined && `margem ${margin}`,
      ]}
    >
      <RowFigure label="Peças" note={`${share} das ${comparesSales ? 'vendas' : 'peças'}`}>
        {formatQuantity(quantity, unit)}
      </RowFigure>
      <RowFigure
        label="Margem"
        quiet={!margin}
        note={profitCents === null ? undefined : money(profitCents)}
      >
        {margin ?? 'Oculta'}
      </RowFigure>
      {/* On phones, revenue and trend share one column. */}
      <span className="grid justify-items-end gap-1 lg:contents">
        <RowFigure label="Receita" always note={`${money(avgPriceCents)} cada`}>
          <Money cents={revenueCents} />
        </RowFigure>
        <span className="justify-self-end">
          <TrendBadge trend={product.trend} percent={product.trendPercent} />
        </span>
      </span>
    </ProductRow>
  );
}
