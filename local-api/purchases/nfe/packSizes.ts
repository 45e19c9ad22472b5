import { isFractionalUnit, roundQty, sumOf } from '@torvi/contracts';
import type { StoredPurchaseItem } from '../purchases.ts';
import type { LearntLine } from './findGoods.ts';
import { isSameText } from './lineText.ts';
import type { InvoiceItem } from './readInvoice.ts';

/**
 * Function that returns the quantity of a product in one pack of the supplier, as the store last entered it. Null:
 * unknown.
 */
export type PackSizes = (item: InvoiceItem, product: LearntLine['product']) => number | null;

/** Line of an earlier purchase with the quantity that the store entered. `measures`: quantities on the invoice. */
export type AnsweredLine = LearntLine & Pick<StoredPurchaseItem, 'unit' | 'quantity' | 'measures'>;

/** Learns pack sizes from earlier purchases. `learnt`: earlier lines for each supplier code, latest first. */
export function packSizes(learnt: ReadonlyMap<string, readonly AnsweredLine[]>): PackSizes {
  return (item, { id, unit }) => {
    const { supplierCode, sold } = item;
    const answers = (learnt.get(supplierCode ?? '') ?? []).filter(
      (line) =>
        line.product.id === id &&
        line.unit === unit &&
        (isFractionalUnit(unit) || Number.isInteger(line.quantity)) &&
        isSameText(line, item) &&
        packsIn(line, sold.unit) > 0,
    );
    // The user may have split a line over several sizes, so the lines of the latest purchase are added up.
    const last = answers.filter(({ purchaseId }) => purchaseId === answers[0]?.purchaseId);
    if (last.length === 0) return null;
    const packs = sumOf(last, (line) => packsIn(line, sold.unit));
    const size = sumOf(last, ({ quantity }) => quantity) / packs;
    if (isFractionalUnit(unit)) return size;
    // If the invoice counts in kilos, the result must be a whole number of pieces. This works for screws, but not for
    // cheeses, because each cheese has a different weight.
    const isWhole = [size, size * sold.quantity].every((each) => Number.isInteger(roundQty(each)));
    return isFractionalUnit(sold.unit) && !isWhole ? null : Math.round(size);
  };
}

/** Returns the quantity of an invoice line in the given unit. 0: the invoice has the line in another unit. */
const packsIn = ({ measures: [sold] = [] }: AnsweredLine, unit: string) =>
  sold?.unit === unit ? sold.quantity : 0;
