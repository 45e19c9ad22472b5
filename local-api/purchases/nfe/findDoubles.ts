import { addDays, joined, normalizeSearch, type PossibleDouble } from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import type { Call } from '../../server/call.ts';
import { suppliers } from '../../suppliers/suppliers.ts';
import { payablesOf } from '../payables.ts';
import {
  hasAllArrived,
  invoiceNumberKey,
  purchases,
  type StoredPurchase,
  totalsOf,
} from '../purchases.ts';
import type { LaterSale } from './readInvoice.ts';

/**
 * Returns purchases without an invoice file that may be the same purchase as an imported invoice, each with a text that
 * tells the user what to do. If the user keeps both, both are owed, and both add their goods to the stock.
 *
 * `supplierIds`: all suppliers that the invoice may come from.
 */
export function doublesOf(
  call: Call,
  imported: StoredPurchase,
  supplierIds: readonly string[],
): PossibleDouble[] {
  const withSameNumber = purchasesWithSameNumber(call, imported);
  const idsWithSameNumber = new Set(withSameNumber.map(({ id }) => id));
  const similar = similarPurchases(call, imported, supplierIds).filter(
    ({ id }) => !idsWithSameNumber.has(id),
  );
  return [
    ...similar.map((purchase) => possibleDouble(purchase, similarText(call.db, purchase))),
    ...withSameNumber.map((purchase) => possibleDouble(purchase, sameNumberText(purchase))),
  ];
}

/**
 * Returns purchases that were typed in with the invoice's number. Purchases from suppliers with a CNPJ or CPF are left
 * out: either the supplier isn't the seller, or `savePurchase` has already refused the import.
 */
function purchasesWithSameNumber(
  { db, storeId: companyId }: Call,
  imported: StoredPurchase,
): StoredPurchase[] {
  const invoiceNumber = invoiceNumberKey(imported.invoiceNumber ?? '');
  return purchases
    .find(db, { companyId, invoiceNumber, status: { not: 'canceled' } })
    .filter(({ id, invoiceKey }) => id !== imported.id && !invoiceKey)
    .filter(({ supplierId }) => !suppliers.get(db, supplierId)?.document);
}

/** Returns open orders, and received purchases of the last 30 days, that look like the imported invoice. */
function similarPurchases(
  { db, storeId: companyId }: Call,
  imported: StoredPurchase,
  supplierIds: readonly string[],
): StoredPurchase[] {
  const { totalCents } = totalsOf(imported);
  const last30Days = { from: addDays(imported.issueDate ?? imported.createdOn, -30) };
  const isOrdered = { status: 'ordered' } as const;
  const isReceivedAtSameTotal = { status: 'received', totalCents, day: last30Days } as const;
  return purchases
    .find(db, { companyId, invoiceKey: null, anyOf: [isOrdered, isReceivedAtSameTotal] })
    .filter(({ supplierId }) => supplierId === null || supplierIds.includes(supplierId))
    .filter((purchase) =>
      purchase.status === 'ordered'
        ? mayBeOrderOf(imported, purchase)
        : !hasPlainInvoiceNumber(purchase),
    );
}

/** An order without a supplier has to have the invoice's total, or mostly the same goods. */
function mayBeOrderOf(imported: StoredPurchase, order: StoredPurchase): boolean {
  if (order.supplierId !== null) return true;
  const hasSameTotal = totalsOf(order).totalCents === totalsOf(imported).totalCents;
  return hasSameTotal || hasMostlySameGoods(order, imported);
}

/** Tells whether the typed invoice number has only digits. Other texts, such as "PED-12", are order numbers. */
const hasPlainInvoiceNumber = ({ invoiceNumber }: StoredPurchase) =>
  /^\d+$/.test(invoiceNumber ?? '');

const possibleDouble = ({ id, number }: StoredPurchase, text: string): PossibleDouble => ({
  purchaseId: id,
  purchaseNumber: number,
  text,
});

const discardText = 'Se for a mesma compra, descarte esta importação, ou ela contará em dobro.';

/** Advises canceling the other purchase only if neither goods nor money would be lost with it. */
function similarText(db: Db, similar: StoredPurchase): string {
  const { number, invoiceNumber, supplierId, items } = similar;
  const invoice = invoiceNumber ? ` (nº ${invoiceNumber})` : '';
  const purchase = `A compra #${number}${invoice} ${supplierId ? 'deste' : 'sem'} fornecedor`;
  const done = joined(' e ', [
    items.some(({ receivedQty }) => receivedQty > 0) && 'já recebeu peças',
    payablesOf(db, similar).some(({ status }) => status === 'paid') && 'já tem pagamento',
  ]);
  return done
    ? `${purchase} ${done}. ${discardText}`
    : `${purchase} está em aberto. Se esta nota é dessa compra, cancele a #${number}, ou as contas a pagar ficarão em dobro. Se veio só uma parte, em vez de cancelar, tire da #${number} o que veio.`;
}

const sameNumberText = ({ number, supplierName }: StoredPurchase) =>
  `A compra #${number} (${supplierName ?? 'sem fornecedor'}) tem o mesmo número de nota. ${discardText}`;

/**
 * Finds the purchase of the other invoice when goods were sold for later delivery. The supplier then sends two
 * invoices: one bills the goods, the other comes with them. If the invoice that comes with the goods contains the key
 * of the bill, this key decides. Otherwise returns the latest purchase that fits. Null: no purchase fits, or other
 * invoices need all those that fit.
 *
 * `part`: `bill` if the imported invoice bills the goods, `goods` if it comes with them.
 */
export function otherPartOf(
  { db, storeId: companyId }: Call,
  imported: StoredPurchase,
  part: LaterSale['part'],
): PossibleDouble | null {
  const { supplierId } = imported;
  const otherPurchases = purchases
    .find(db, { companyId, supplierId, status: { not: 'canceled' } }, { order: '-number' })
    .filter(({ id }) => id !== imported.id);
  /** Tells whether one purchase bills the goods of the other. `part` tells which of them is the bill. */
  const belongTogether = (purchase: StoredPurchase, counterpart: StoredPurchase) =>
    part === 'goods' ? isBillOf(counterpart, purchase) : isBillOf(purchase, counterpart);
  /** Tells whether a counterpart is left for the import after each of the other purchases has got one. */
  const isOneUnclaimed = (counterparts: readonly StoredPurchase[]) => {
    const claimants = otherPurchases.filter((purchase) =>
      counterparts.some((counterpart) => belongTogether(purchase, counterpart)),
    );
    return counterparts.length > claimants.length;
  };

  const counterparts = otherPurchases.filter((purchase) => belongTogether(imported, purchase));
  const matchedByKey = counterparts.find((counterpart) => {
    const goods = part === 'goods' ? imported : counterpart;
    return billKeysOf(goods).length > 0;
  });
  if (matchedByKey) return possibleDouble(matchedByKey, otherPartText(matchedByKey, part));

  // Bills whose goods haven't all been received come first: the imported goods are probably theirs.
  const isReceivedBill = ({ items }: StoredPurchase) => part === 'goods' && hasAllArrived(items);
  const openCounterparts = counterparts.filter((counterpart) => !isReceivedBill(counterpart));
  const [latestOpen] = openCounterparts;
  if (latestOpen && isOneUnclaimed(openCounterparts)) {
    return possibleDouble(latestOpen, otherPartText(latestOpen, part));
  }
  const latestReceived = counterparts.find(isReceivedBill);
  if (latestReceived && isOneUnclaimed(counterparts)) {
    return possibleDouble(latestReceived, receivedText(latestReceived));
  }
  return null;
}

/** Tells the user to discard the import and keep the other purchase. `part`: role of the imported invoice. */
function otherPartText({ number, items }: StoredPurchase, part: LaterSale['part']): string {
  if (part === 'bill') {
    return `Esta nota cobra uma venda para entrega futura, e a mercadoria parece estar na compra #${number}. Basta lançar uma das duas notas. Descarte esta importação e confira os custos e as parcelas da #${number}.`;
  }
  const whereToReceive = hasAllArrived(items)
    ? `: a mercadoria já foi recebida pela #${number}`
    : ` e receba a mercadoria pela #${number}`;
  return `Esta nota traz a mercadoria de uma venda para entrega futura, e a cobrança parece estar na compra #${number}. Basta lançar uma das duas notas. Descarte esta importação${whereToReceive}.`;
}

const receivedText = ({ number }: StoredPurchase) =>
  `Se a mercadoria já foi recebida pela #${number}, descarte esta importação, ou ela entrará no estoque em dobro.`;

/** Returns the keys of the bills to which an invoice of goods refers. */
const billKeysOf = ({ laterSale }: StoredPurchase) => laterSale?.otherKeys ?? [];

/**
 * Tells whether `bill` charges for the goods that came with the other purchase. The invoice of the goods should contain
 * the key of the bill. If it contains no key, supplier, dates, value and goods have to fit.
 */
function isBillOf(bill: StoredPurchase, goods: StoredPurchase): boolean {
  if (goods.laterSale?.part !== 'goods') return false;
  const billKeys = billKeysOf(goods);
  if (billKeys.length > 0) return billKeys.includes(bill.invoiceKey ?? '');
  return (
    bill.laterSale?.part === 'bill' &&
    goods.supplierId !== null &&
    (bill.issueDate ?? '') <= (goods.issueDate ?? '') &&
    totalsOf(bill).itemsTotalCents === totalsOf(goods).itemsTotalCents &&
    hasMostlySameGoods(bill, goods)
  );
}

/**
 * Tells whether two purchases have mostly the same goods: more than half of the goods of the smaller purchase must also
 * be in the larger one. So an order fits an invoice even if only a part of the goods was delivered, or more than was
 * ordered.
 */
function hasMostlySameGoods(one: StoredPurchase, other: StoredPurchase): boolean {
  const goodsOfOne = goodsOf(one);
  const goodsOfOther = goodsOf(other);
  const sharedCount = [...goodsOfOne].filter((goods) => goodsOfOther.has(goods)).length;
  const smallerCount = Math.min(goodsOfOne.size, goodsOfOther.size);
  return sharedCount > smallerCount / 2;
}

/** Returns a purchase's goods, each by its product id, or by its description if it isn't linked to a product. */
const goodsOf = ({ items }: StoredPurchase) =>
  new Set(items.map(({ productId, description }) => productId ?? normalizeSearch(description)));
