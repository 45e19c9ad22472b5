import { isFractionalUnit, roundQty, sumOf } from '@torvi/contracts';
import type { StoredPurchaseItem } from '../purchases.ts';
import type { LearntLine } from './findGoods.ts';
import { isSameText } from './lineText.ts';
import type { InvoiceItem } from './readInvoice.ts';

/** How much of a product was in what the supplier sells as one, by the last answer of the shop. */
export type PackSizes = (item: InvoiceItem, product: LearntLine['product']) => number | null;

/** An earlier line with its pieces, and what its invoice said of them. */
export type AnsweredLine = LearntLine & Pick<StoredPurchaseItem, 'unit' | 'quantity' | 'measures'>;

/** `learnt` has the earlier lines of each of the supplier's codes, the latest first. */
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
    // One line may have been spread over several sizes.
    const last = answers.filter(({ purchaseId }) => purchaseId === answers[0]?.purchaseId);
    if (last.length === 0) return null;
    const packs = sumOf(last, (line) => packsIn(line, sold.unit));
    const size = sumOf(last, ({ quantity }) => quantity) / packs;
    if (isFractionalUnit(unit)) return size;
    // A kilo of screws has as many as the last one, while each cheese weighs something else.
    const isWhole = [size, size * sold.quantity].every((each) => Number.isInteger(roundQty(each)));
    return isFractionalUnit(sold.unit) && !isWhole ? null : Math.round(size);
  };
}

/** As the invoice sold it. */
const packsIn = ({ measures: [sold] = [] }: AnsweredLine, unit: string) =>
  sold?.unit === unit ? sold.quantity : 0;
