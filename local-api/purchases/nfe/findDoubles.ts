import { addDays, normalizeSearch, type PossibleDouble } from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import { suppliers } from '../../suppliers/suppliers.ts';
import { invoiceNumberKey, purchases, type StoredPurchase, totalsOf } from '../purchases.ts';
import type { LaterSale } from './readInvoice.ts';

/**
 * Purchases that were typed by hand and may be the one that an invoice has brought in, each with what to do then:
 * otherwise it is owed twice, and its goods arrive twice.
 */
export function doublesOf(
  call: Call,
  imported: StoredPurchase,
  supplierIds: readonly string[],
): PossibleDouble[] {
  const { db, storeId: companyId } = call;
  const { totalCents } = totalsOf(imported);
  const invoiceNumber = invoiceNumberKey(imported.invoiceNumber ?? '');
  const numbered = purchases
    .find(db, { companyId, invoiceNumber, status: { not: 'canceled' } })
    .filter(({ id, invoiceKey }) => id !== imported.id && !invoiceKey)
    .filter(({ supplierId }) => !suppliers.get(db, supplierId)?.document);

  const lately = { from: addDays(imported.issueDate ?? imported.createdOn, -30) };
  const orders = purchases
    .find(db, {
      companyId,
      invoiceKey: null,
      anyOf: [{ status: 'ordered' }, { status: 'received', totalCents, day: lately }],
    })
    .filter(({ id }) => numbered.every((other) => other.id !== id))
    .filter((order) => {
      const { supplierId, status, invoiceNumber } = order;
      if (supplierId && !supplierIds.includes(supplierId)) return false;
      // Any other number than a plain one is that of the order.
      if (status === 'received') return !/^\d+$/.test(invoiceNumber ?? '');
      return (
        supplierId !== null ||
        totalsOf(order).totalCents === totalCents ||
        hasMostlySameGoods(order, imported)
      );
    });

  return [
    ...orders.map((order) => {
      const number = order.invoiceNumber ? ` (nº ${order.invoiceNumber})` : '';
      const title = `A compra #${order.number}${number} ${order.supplierId ? 'deste' : 'sem'} fornecedor`;
      return possibleDouble(
        order,
        order.items.some(({ receivedQty }) => receivedQty > 0)
          ? `${title} já recebeu peças. ${discard}`
          : `${title} está em aberto. Se esta nota é dela, cancele a #${order.number}: senão as contas a pagar ficam em dobro.`,
      );
    }),
    ...numbered.map((purchase) =>
      possibleDouble(
        purchase,
        `A compra #${purchase.number} (${purchase.supplierName ?? 'sem fornecedor'}) tem o mesmo número de nota. ${discard}`,
      ),
    ),
  ];
}

const possibleDouble = ({ id, number }: StoredPurchase, text: string): PossibleDouble => ({
  purchaseId: id,
  purchaseNumber: number,
  text,
});

const discard = 'Se for a mesma, descarte esta importação: senão ela conta em dobro.';

/**
 * The purchase of the other invoice, where goods were sold to be delivered later: the one that this invoice names, or
 * else the latest one of the same goods for the same money.
 */
export function otherPartOf(
  { db, storeId: companyId }: Call,
  imported: StoredPurchase,
  { part, otherKeys }: LaterSale,
): PossibleDouble | null {
  const { supplierId } = imported;
  const { itemsTotalCents } = totalsOf(imported);
  const invoiced = purchases
    .find(db, { companyId, supplierId, status: { not: 'canceled' } }, { order: '-number' })
    .filter(({ id, invoiceKey }) => id !== imported.id && invoiceKey);
  const other =
    invoiced.find(({ invoiceKey }) => invoiceKey && otherKeys.includes(invoiceKey)) ??
    invoiced.find(
      (purchase) =>
        supplierId !== null &&
        totalsOf(purchase).itemsTotalCents === itemsTotalCents &&
        hasMostlySameGoods(purchase, imported),
    );
  if (!other) return null;
  const number = `#${other.number}`;
  return possibleDouble(
    other,
    part === 'goods'
      ? `A compra ${number} parece cobrar esta mercadoria, vendida para entrega futura. Uma das duas notas basta: descarte esta importação e receba a mercadoria pela ${number}.`
      : `A compra ${number} parece trazer a mercadoria que esta nota cobra, vendida para entrega futura. Uma das duas notas basta: descarte esta importação e confira os custos e as parcelas da ${number}.`,
  );
}

/** Also where only a part of the order came, or more than was ordered. */
function hasMostlySameGoods(order: StoredPurchase, imported: StoredPurchase): boolean {
  const goodsOf = ({ items }: StoredPurchase) =>
    new Set(items.map(({ productId, description }) => productId ?? normalizeSearch(description)));
  const [ordered, came] = [goodsOf(order), goodsOf(imported)];
  const shared = [...ordered].filter((each) => came.has(each)).length;
  return 2 * shared > Math.min(ordered.size, came.size);
}
