/*
 * Defines the export of sold products, one line per item of each completed sale. The generator
 * takes the sales from `salesOf`, splits them into their items and pairs each item with its order
 * and its amount after returns.
 */
import { formatOrderNumber, roundQty } from '@torvi/contracts';
import { soldGoodsCentsByItem, soldQtyOf } from '../../orders/returns/soldPieces.ts';
import type { StoredOrder, StoredOrderItem } from '../../orders/StoredOrder.ts';
import type { Call } from '../../server/call.ts';
import { moment, money, type Period, quantity, report, text, unit } from '../report.ts';
import { salesOf } from './sales.ts';

interface SoldItem {
  order: StoredOrder;
  item: StoredOrderItem;
  /** Price of the pieces that weren't returned, as in the app's reports. */
  goodsCents: number;
}

/**
 * "Quantidade" includes returned pieces, but "Total" doesn't. If 2 of 3 pieces were kept, the line
 * shows 3 sold and 1 returned. Rounding removes binary remainders: 0.3 - 0.1 would otherwise give
 * 0.19999999999999998.
 */
export const soldItemsReport = report<SoldItem>({
  type: 'sales-items',
  label: 'Itens vendidos',
  description: 'Uma linha por produto vendido.',
  fileName: 'itens-vendidos',
  right: 'sales.view_all',
  usesPeriod: true,
  rows: soldItems,
  columns: [
    text('Venda', ({ order }) => formatOrderNumber(order.number), { width: 8 }),
    moment('Data', ({ order }) => order.completedAt),
    text('Produto', ({ item }) => item.name, { width: 30 }),
    text('Variação', ({ item }) => item.variantName),
    text('Código', ({ item }) => item.sku, { width: 18 }),
    quantity('Quantidade', ({ item }) => item.quantity, { isSummed: true }),
    unit('Unidade', ({ item }) => item.unit),
    quantity('Devolvidos', ({ item }) => roundQty(item.quantity - soldQtyOf(item)), {
      isSummed: true,
    }),
    money('Preço', ({ item }) => item.unitPriceCents),
    money('Total', ({ goodsCents }) => goodsCents, { isSummed: true }),
    money('Custo unitário', ({ item }) => item.unitCostCents, {
      permission: 'products.view_cost',
      inSheetsOnly: true,
    }),
    text('Cliente', ({ order }) => order.customerName, { width: 22, inSheetsOnly: true }),
    text('Vendedor', ({ order }) => order.sellerName, { inSheetsOnly: true }),
  ],
});

function* soldItems({ db, storeId }: Call, period: Period): Generator<SoldItem> {
  for (const order of salesOf(db, storeId, period)) {
    // Calculated once per order, for all its items. The amounts are matched by position, so the
    // items must not be filtered or sorted before the loop below.
    const goodsCents = soldGoodsCentsByItem(order);
    for (const [index, item] of order.items.entries()) {
      yield { order, item, goodsCents: goodsCents[index] ?? 0 };
    }
  }
}
