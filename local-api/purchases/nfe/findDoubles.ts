import { addDays, normalizeSearch, type PossibleDouble } from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import { suppliers } from '../../suppliers/suppliers.ts';
import {
  hasAllArrived,
  invoiceNumberKey,
  purchases,
  type StoredPurchase,
  totalsOf,
} from '../purchases.ts';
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
 * The purchase of the other invoice, where goods were sold to be delivered later: the one that belongs to this invoice
 * by its key, or else the latest one that seems to, unless there are other parts for all of these already.
 */
export function otherPartOf(
  { db, storeId: companyId }: Call,
  imported: StoredPurchase,
  part: LaterSale['part'],
): PossibleDouble | null {
  const { supplierId } = imported;
  const others = purchases
    .find(db, { companyId, supplierId, status: { not: 'canceled' } }, { order: '-number' })
    .filter(({ id }) => id !== imported.id);
  const isPair = (one: StoredPurchase, other: StoredPurchase) =>
    part === 'goods' ? isBillOf(other, one) : isBillOf(one, other);
  const pairs = others.filter((purchase) => isPair(imported, purchase));
  const named = pairs.find(
    (purchase) => namedKeys(part === 'goods' ? imported : purchase).length > 0,
  );
  const open = pairs.filter(({ items }) => part === 'bill' || !hasAllArrived(items));
  const isLeftOf = (some: readonly StoredPurchase[]) =>
    some.length > others.filter((third) => some.some((purchase) => isPair(third, purchase))).length;
  const other = named ?? (isLeftOf(open) ? open[0] : undefined);
  if (!other) {
    // It may have come by its bill, or be a new order of the same goods.
    const arrived = pairs.find((purchase) => !open.includes(purchase));
    return arrived && isLeftOf(pairs)
      ? possibleDouble(
          arrived,
          `Se a mercadoria já foi recebida pela #${arrived.number}, descarte esta importação: senão ela entra no estoque em dobro.`,
        )
      : null;
  }
  const number = `#${other.number}`;
  const receiveThere = hasAllArrived(other.items)
    ? `: a mercadoria já foi recebida pela ${number}`
    : ` e receba a mercadoria pela ${number}`;
  return possibleDouble(
    other,
    part === 'goods'
      ? `A compra ${number} parece cobrar esta mercadoria, vendida para entrega futura. Uma das duas notas basta. Descarte esta importação${receiveThere}.`
      : `A compra ${number} parece trazer a mercadoria que esta nota cobra, vendida para entrega futura. Uma das duas notas basta. Descarte esta importação e confira os custos e as parcelas da ${number}.`,
  );
}

const namedKeys = ({ laterSale }: StoredPurchase) => laterSale?.otherKeys ?? [];

/** The goods come after their bill, and their invoice should name it. */
function isBillOf(bill: StoredPurchase, goods: StoredPurchase): boolean {
  if (goods.laterSale?.part !== 'goods') return false;
  const keys = namedKeys(goods);
  if (keys.length > 0) return keys.includes(bill.invoiceKey ?? '');
  return (
    bill.laterSale?.part === 'bill' &&
    goods.supplierId !== null &&
    (bill.issueDate ?? '') <= (goods.issueDate ?? '') &&
    totalsOf(bill).itemsTotalCents === totalsOf(goods).itemsTotalCents &&
    hasMostlySameGoods(bill, goods)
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
