/*
 * Renders idle products as a table on wide screens and as compact rows on narrow ones. `IdleList`
 * picks the column template and passes it to the heads and to each `IdleRow`, which keeps them
 * aligned. `FirstRows` hands back the rows to draw, starting from portions of 50.
 */
import {
  formatInteger,
  formatQuantity,
  type IdleStock,
  type IdleStockItem,
  variantText,
} from '@torvi/contracts';
import { Badge, Card, SectionTitle } from '@torvi/ui';
import { Money } from '#core/money/Money.tsx';
import { paths } from '#core/navigation/paths.ts';
import { FirstRows } from '../shared/FirstRows.tsx';
import { ColumnHeads, ProductRow, RowFigure } from '../shared/ProductRow.tsx';
import { daysText } from './coverageTexts.ts';

interface IdleListProps {
  idle: IdleStock;
  seesCosts: boolean;
}

/**
 * `itemsCount` may exceed `items.length`, because `items` can hold just part of the products. The
 * badge shows the full count, and a note below says how many are listed: with 200 of 340, the
 * badge says 340 and the note 200.
 */
export function IdleList({ idle: { items, itemsCount }, seesCosts }: IdleListProps) {
  // The number of tracks must match the cells: five with the cost column, four without. A column
  // added to the heads needs a track here and a cell in `IdleRow`. Both strings are written out in
  // full, because Tailwind finds class names by scanning the source text.
  const columns = seesCosts
    ? 'lg:grid-cols-[minmax(0,1fr)_6rem_4rem_6.5rem_6.5rem] xl:grid-cols-[minmax(0,1fr)_8rem_5rem_8rem_8rem]'
    : 'lg:grid-cols-[minmax(0,1fr)_8rem_5rem_8rem]';
  return (
    <section className="grid grid-cols-1 gap-3">
      <SectionTitle>
        Peças paradas <Badge className="ml-1">{formatInteger(itemsCount)}</Badge>
      </SectionTitle>
      <Card className="min-w-0">
        <ColumnHeads className={columns}>
          <span>Peça</span>
          <span>Última venda</span>
          <span>Estoque</span>
          {seesCosts && <span>Custo</span>}
          <span>Venda</span>
        </ColumnHeads>
        <FirstRows rows={items} portion={50}>
          {(shown) => (
            <ul>
              {shown.map((item) => (
                <li
                  key={`${item.productId}:${item.variantId}`}
                  className="border-line border-t max-lg:first:border-t-0"
                >
                  <IdleRow item={item} seesCosts={seesCosts} columns={columns} />
                </li>
              ))}
            </ul>
          )}
        </FirstRows>
      </Card>
      {items.length < itemsCount && (
        <p className="text-caption text-ink-3">
          A lista mostra as {formatInteger(items.length)} de maior valor.
        </p>
      )}
    </section>
  );
}

interface IdleRowProps {
  item: IdleStockItem;
  seesCosts: boolean;
  columns: string;
}

/**
 * Holds both layouts at once and lets CSS hide one: `narrowFacts` and the last cell serve narrow
 * screens, and the cell with the last sale serves wide ones. That cell must stay `lg:hidden`, or
 * it would take up a track that the template doesn't have.
 */
function IdleRow({ item, seesCosts, columns }: IdleRowProps) {
  const { productId, variantName, daysWithoutSale, stock, unit, costCents, valueCents } = item;
  // Null means that the item never sold. Zero days still gives a text, so the truth checks on
  // `since` below don't mistake it for null.
  const since = daysWithoutSale === null ? null : daysText(daysWithoutSale);
  // The narrow layout has room for one amount: the cost, or the sale value if the cost is null.
  // With cost 2500 and value 6000 it shows 2500 cents, "no custo"; without a cost, 6000 cents, "na
  // venda".
  return (
    <ProductRow
      product={item}
      variant={variantText(variantName)}
      to={paths.productStock(productId)}
      className={columns}
      narrowFacts={[
        since ? `Sem venda há ${since}` : 'Nunca vendeu',
        `${formatQuantity(stock, unit)} em estoque`,
      ]}
    >
      <span className="text-right text-label max-lg:hidden">
        {since ? `Há ${since}` : 'Nunca vendeu'}
      </span>
      <RowFigure label="Estoque">{formatQuantity(stock, unit)}</RowFigure>
      {seesCosts && (
        <RowFigure label="Custo">
          {costCents === null ? 'Sem custo' : <Money cents={costCents} />}
        </RowFigure>
      )}
      <RowFigure label="Venda">
        <Money cents={valueCents} />
      </RowFigure>
      <span className="text-right lg:hidden">
        <Money cents={costCents ?? valueCents} />
        <span className="block text-caption text-ink-3">
          {costCents === null ? 'na venda' : 'no custo'}
        </span>
      </span>
    </ProductRow>
  );
}
