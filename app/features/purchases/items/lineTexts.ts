import { formatMoney, formatQuantity, joined, withNonBreakingSpaces } from '@torvi/contracts';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';

/** A variant goes by its own name where its product stands above it. */
export function lineName(line: PurchaseDraftLine, isInProduct: boolean): string {
  if (isInProduct) {
    const hasArrived = line.receivedQty > 0 && line.receivedQty >= line.quantity;
    return line.variantName || (hasArrived ? 'Sem variação' : 'Variação a escolher');
  }
  return (line.productId && line.productName) || line.description;
}

/** What the invoice says beyond the name: "CAMISETA BASICA · cód. 2207". */
export function invoiceText(line: PurchaseDraftLine): string {
  const { productId, productName, description, supplierCode } = line;
  return joined(' · ', [
    productId && productName !== description && description,
    supplierCode && `cód. ${supplierCode}`,
  ]);
}

/** None for plain units, which go without saying. */
export const unitCode = ({ unit }: PurchaseDraftLine) => (unit === 'un' ? '' : unit.toUpperCase());

/** "66 × R$ 50,60 − R$ 5,00 · final R$ 51,30 · recebido 12" */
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
