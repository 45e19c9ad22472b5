/*
 * Defines the export of the current stock, with a line for each stocked item that `stockedItemsOf`
 * returns for a product. The columns prefer the variant's own name, code and barcode where there
 * is a variant. Balance, minimum and both stock values pass through `ifCounted`, so they stay
 * empty without stock control, while price and unit cost are still shown.
 */
import { computeStockValueCents, stockStatusLabels, stockStatusOf } from '@torvi/contracts';
import { products } from '../../products/products.ts';
import {
  costCentsOf,
  listPriceCentsOf,
  retailValueCentsOf,
  type StockedItem,
  stockedItemsOf,
} from '../../products/stockedItems.ts';
import { money, quantity, report, text, unit } from '../report.ts';

/** Leaves a cell empty for items without stock control, because their stock is unknown. */
const ifCounted = (figureOf: (item: StockedItem) => number | null) => (item: StockedItem) =>
  item.manageStock ? figureOf(item) : null;

export const stockReport = report<StockedItem>({
  type: 'stock',
  label: 'Estoque',
  description: 'Saldo de estoque por produto e variação.',
  fileName: 'estoque',
  usesPeriod: false,
  *rows({ db, storeId }) {
    const listed = { companyId: storeId, isListed: true };
    for (const product of products.each(db, listed, { order: 'name' })) {
      // Passes the items on one by one, so the lines of a product stay together.
      yield* stockedItemsOf(product);
    }
  },
  columns: [
    text('Produto', ({ product }) => product.name, { width: 30 }),
    text('Variação', ({ variant }) => variant?.name),
    text('Código', ({ product, variant }) => variant?.sku ?? product.code, { width: 18 }),
    text('Código de barras', ({ product, variant }) => (variant ?? product).barcode, {
      inSheetsOnly: true,
    }),
    text('Situação', (item) => stockStatusLabels[stockStatusOf(item)], { width: 14 }),
    quantity(
      'Saldo',
      ifCounted(({ stock }) => stock),
    ),
    quantity(
      'Mínimo',
      ifCounted(({ minStock }) => minStock),
    ),
    unit('Unidade', ({ product }) => product.unit),
    money('Preço', listPriceCentsOf),
    money('Valor em estoque', ifCounted(retailValueCentsOf), { width: 16, isSummed: true }),
    money('Custo', costCentsOf, { permission: 'products.view_cost', inSheetsOnly: true }),
    money(
      'Custo em estoque',
      ifCounted((item) => {
        const costCents = costCentsOf(item);
        // An unknown cost must stay null, or the cell would show a value that nobody entered. A
        // cost of 0 is known and goes into the calculation.
        return costCents === null ? null : computeStockValueCents(item, costCents);
      }),
      { permission: 'products.view_cost', width: 16, isSummed: true },
    ),
  ],
});
