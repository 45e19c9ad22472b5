/*
 * Defines the export of completed sales, one line per sale. The rows are stored orders from
 * `salesOf`, which the report of sold items uses as well, so both files cover the same sales.
 * Discounts, returns, costs and open amounts come from the order functions imported here.
 * "Produtos" adds the item discounts back to the subtotal: 9000 plus 1000 cents appear as 100.
 */
import {
  decimalText,
  formatOrderNumber,
  orderSourceLabels,
  paymentName,
  paymentsInForce,
  sumDiscountCents,
} from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import { itemsPreview } from '../../orders/orderFacts.ts';
import { orders } from '../../orders/orders.ts';
import { paymentStateOf } from '../../orders/payments/paymentState.ts';
import { returnedCentsOf, soldCostCentsOf } from '../../orders/returns/soldPieces.ts';
import type { StoredOrder } from '../../orders/StoredOrder.ts';
import { moment, money, type Period, quantity, report, text } from '../report.ts';

export const salesReport = report<StoredOrder>({
  type: 'sales',
  label: 'Vendas',
  description: 'Uma linha por venda, com cliente, vendedor, itens e formas de pagamento.',
  fileName: 'vendas',
  // Users who see only their own sales can't export: the file would look complete.
  right: 'sales.view_all',
  usesPeriod: true,
  rows: ({ db, storeId }, period) => salesOf(db, storeId, period),
  columns: [
    text('Venda', ({ number }) => formatOrderNumber(number), { width: 9 }),
    moment('Data', ({ completedAt }) => completedAt, { width: 18 }),
    text('Cliente', ({ customerName }) => customerName, { width: 18 }),
    text('Vendedor', ({ sellerName }) => sellerName, { width: 14 }),
    text('Origem', ({ source }) => orderSourceLabels[source], { inSheetsOnly: true }),
    text('Itens', itemsPreview, { width: 28 }),
    quantity('Quantidade', ({ itemsCount }) => itemsCount, { inSheetsOnly: true }),
    text('Pagamento', paymentsOf, { width: 23 }),
    money('Produtos', (order) => order.subtotalCents + order.itemsDiscountCents, {
      inSheetsOnly: true,
    }),
    money('Descontos', sumDiscountCents, { isSummed: true }),
    text('Cupom', ({ couponCode }) => couponCode, { inSheetsOnly: true }),
    money('Taxa adicional', ({ surchargeCents }) => surchargeCents, {
      isRare: true,
      isSummed: true,
    }),
    money('Entrega', ({ deliveryFeeCents }) => deliveryFeeCents, { width: 10, isSummed: true }),
    money('Total', ({ totalCents }) => totalCents, { width: 14, isSummed: true }),
    money('Devolvido', returnedCentsOf, { isSummed: true }),
    money('Falta pagar', (order) => paymentStateOf(order).dueCents, { width: 14, isSummed: true }),
    money('Custo', soldCostCentsOf, { permission: 'products.view_cost', inSheetsOnly: true }),
  ],
});

/** Returns the completed sales of a period, the oldest first. */
export function salesOf(db: Db, companyId: string, period: Period): Iterable<StoredOrder> {
  // The period and the order both refer to `happenedAt`, whereas the column "Data" shows
  // `completedAt`. `as const` keeps the status as the literal "completed" instead of any string.
  const asked = { companyId, happenedAt: period, status: 'completed' } as const;
  return orders.each(db, asked, { order: 'happenedAt' });
}

/** Lists the payments with the store's names for its payment methods: "Pix 100,00, Cartão de crédito 50,00". */
function paymentsOf(order: StoredOrder): string {
  // Cents by payment name. A map keeps the order of insertion, so the names appear in the order of
  // their first payments.
  const paidCents = new Map<string, number>();
  for (const payment of paymentsInForce(order)) {
    const name = paymentName(payment);
    // Payments with the same name are merged: Pix payments of 3000 and 7000 cents end up as 10000,
    // written as "Pix 100,00".
    paidCents.set(name, (paidCents.get(name) ?? 0) + payment.amountCents);
  }
  // Cents are divided by 100 only after adding up, so the sums stay whole numbers. An order
  // without payments in force gives an empty text and thus an empty cell.
  return [...paidCents]
    .map(([name, cents]) => `${name} ${decimalText(cents / 100, 2, 2)}`)
    .join(', ');
}
