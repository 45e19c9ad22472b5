import {
  firstQuantityIn,
  type NfeImportLine,
  purchaseLineTotalCents,
  roundHalfUp,
  roundQty,
  sumOf,
} from '@torvi/contracts';
import { checkTimeLimit } from '../../database/timeLimit.ts';
import type { StoredPurchaseItem } from '../purchases.ts';
import type { FoundGoods } from './findGoods.ts';
import type { PackSizes } from './packSizes.ts';
import type { Invoice, InvoiceItem, InvoiceMeasure } from './readInvoice.ts';

export interface DraftLine {
  item: Omit<StoredPurchaseItem, 'id' | 'goodsName' | 'receivedQty'>;
  /** Data on the invoice line that the app shows after the import. */
  line: Omit<NfeImportLine, 'itemId'>;
}

/** Converts the invoice's lines into purchase items. `found`: the product of each line, or null if none was found. */
export function linesOf(
  invoice: Invoice,
  found: readonly (FoundGoods | null)[],
  packSize: PackSizes = () => null,
): DraftLine[] {
  return invoice.items.map((item, place) => {
    checkTimeLimit();
    const goods = found[place] ?? null;
    const { quantity, unit, unitOriginal, barcode } = measureFor(item, goods, packSize);
    const { number, description, note, supplierCode, grossCents, taxCents, discountCents } = item;
    return {
      item: {
        productId: goods?.product.id ?? null,
        variantId: goods?.variantId ?? null,
        description,
        note,
        supplierCode,
        barcode,
        unit,
        quantity,
        measures: measuresOf(item).map(({ quantity, unit }) => ({ quantity, unit })),
        // Rounded to cents. `grossCents` keeps the exact value of the line.
        unitCostCents: roundHalfUp(grossCents / quantity),
        discountCents,
        grossCents,
      },
      line: {
        nfeItemNumber: number,
        description,
        note,
        unitOriginal,
        unit,
        supplierCode,
        barcode,
        includesTaxes: taxCents > 0,
        match: goods && { by: goods.by, confidence: goods.confidence },
      },
    };
  });
}

const measuresOf = ({ sold, pieces, taxed }: InvoiceItem) =>
  [sold, pieces, taxed].filter((measure) => measure !== null);

/**
 * Returns the quantity in the product's unit, if the invoice or an earlier purchase tells it. Otherwise returns the
 * number of pieces, or the quantity as the invoice sold it.
 */
function measureFor(
  item: InvoiceItem,
  goods: FoundGoods | null,
  packSize: PackSizes,
): InvoiceMeasure {
  const measures = measuresOf(item);
  const unit = goods?.product.unit ?? '';
  const told = firstQuantityIn(unit, item.pieces ? [item.pieces, ...measures] : measures);
  const quantity =
    told ?? roundQty(item.sold.quantity * ((goods && packSize(item, goods.product)) ?? 0));
  if (!quantity) return item.pieces ?? item.sold;
  const { barcode } = item.pieces ?? item.sold;
  const { unitOriginal = unit } = measures.find((measure) => measure.unit === unit) ?? {};
  return { quantity, unit, unitOriginal, barcode };
}

/**
 * Returns freight, other costs and discount, so that the purchase's total equals the invoice's. Freight and discount
 * are those of the invoice; any difference that remains is added to the other costs or to the discount. For a gift, the
 * discount is the whole total, so that the user has to clear only one field if the supplier charges for it after all.
 */
export function extraCostsOf(invoice: Invoice, lines: readonly DraftLine[]) {
  const goodsCents = sumOf(lines, ({ item }) => purchaseLineTotalCents(item));
  const discountedCents = sumOf(lines, ({ item }) => item.discountCents);
  const discountCents = Math.max(0, invoice.discountCents - discountedCents);
  const { freightCents } = invoice;
  const restCents = invoice.totalCents - goodsCents - freightCents + discountCents;
  return {
    freightCents,
    otherCostsCents: Math.max(0, restCents),
    discountCents:
      discountCents + Math.max(0, -restCents) + (invoice.isGift ? invoice.totalCents : 0),
  };
}
