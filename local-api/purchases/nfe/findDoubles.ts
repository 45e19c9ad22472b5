import { addDays } from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import { suppliers } from '../../suppliers/suppliers.ts';
import { invoiceNumberKey, purchases, type StoredPurchase, totalsOf } from '../purchases.ts';

/**
 * Purchases that were typed by hand and may be the one that an invoice has brought in, each with what to do then:
 * otherwise it is owed twice, and its goods arrive twice.
 */
export function doublesOf(
  call: Call,
  imported: StoredPurchase,
  supplierIds: readonly string[],
): string[] {
  const { db, storeId: companyId } = call;
  const { totalCents } = totalsOf(imported);
  const invoiceNumber = invoiceNumberKey(imported.invoiceNumber ?? '');
  const lately = { from: addDays(imported.issueDate ?? imported.createdOn, -30) };
  const orders = purchases
    .find(db, {
      companyId,
      supplierId: supplierIds,
      anyOf: [{ status: 'ordered' }, { status: 'received', totalCents, day: lately }],
    })
    .filter((order) => !order.invoiceNumber && !order.invoiceKey);
  const numbered = purchases
    .find(db, { companyId, invoiceNumber, status: { not: 'canceled' } })
    .filter(({ id, invoiceKey }) => id !== imported.id && !invoiceKey)
    .filter(({ supplierId }) => !suppliers.get(db, supplierId)?.document);
  return [
    ...orders.map((order) =>
      order.items.some(({ receivedQty }) => receivedQty > 0)
        ? `A compra #${order.number} deste fornecedor já recebeu peças, e está sem nota. ${discard}`
        : `A compra #${order.number} deste fornecedor está em aberto. Se esta nota é dela, cancele a #${order.number}: senão as contas a pagar ficam em dobro.`,
    ),
    ...numbered.map(
      ({ number, supplierName }) =>
        `A compra #${number} (${supplierName ?? 'sem fornecedor'}) tem o mesmo número de nota. ${discard}`,
    ),
  ];
}

const discard = 'Se for a mesma, descarte esta importação: senão ela conta em dobro.';
