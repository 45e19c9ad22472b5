import { formatMoney, formatQuantity, joined, withNonBreakingSpaces } from '@torvi/contracts';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';

/** Returns the name of a line. If the line is shown below its product, this is only the name of the variant. */
export function lineName(line: PurchaseDraftLine, isInProduct: boolean): string {
  if (isInProduct) {
    const hasArrived = line.receivedQty > 0 && line.receivedQty >= line.quantity;
    return line.variantName || (hasArrived ? 'Sem variação' : 'Variação a escolher');
  }
  return (line.productId && line.productName) || line.description;
}

/**
 * Returns the item's description and code on the invoice: "CAMISETA BASICA · cód. 2207". A description that is the same
 * as the product name is left out.
 */
export function invoiceText(line: PurchaseDraftLine): string {
  const { productId, productName, description, supplierCode } = line;
  return joined(' · ', [
    productId && productName !== description && description,
    supplierCode && `cód. ${supplierCode}`,
  ]);
}

/** Returns the unit of a line in capital letters. Empty for "un", the usual unit. */
export const unitCode = ({ unit }: PurchaseDraftLine) => (unit === 'un' ? '' : unit.toUpperCase());

/** Formats the quantity and costs of a line: "66 × R$ 50,60 − R$ 5,00 · final R$ 51,30 · recebido 12". */
export function amountsText(
  line: PurchaseDraftLine,
  finalUnitCents: number | undefined,
  showReceived: boolean,
): string {
  const { quantity, unitCostCents, discountCents, receivedQty } = line;
  const bought = joined(' ', [formatQuantity(quantity), unitCode(line)]);
  const discount = discountCents > 0 ? ` − ${formatMoney(discountCents)}` : '';
  return joined(' · ', [
    withNonBreakingSpaces(`${bought} × ${formatMoney(unitCostCents)}${discount}`),
    finalUnitCents !== undefined && withNonBreakingSpaces(`final ${formatMoney(finalUnitCents)}`),
    showReceived && withNonBreakingSpaces(`recebido ${formatQuantity(receivedQty)}`),
  ]);
}
