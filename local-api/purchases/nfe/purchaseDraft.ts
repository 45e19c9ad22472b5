import {
  type NfeImportLine,
  purchaseLineTotalCents,
  quantityIn,
  roundHalfUp,
  roundQty,
  sumOf,
} from '@torvi/contracts';
import type { StoredPurchaseItem } from '../purchases.ts';
import type { FoundGoods } from './findGoods.ts';
import type { PackSizes } from './packSizes.ts';
import type { Invoice, InvoiceItem, InvoiceMeasure } from './readInvoice.ts';

export interface DraftLine {
  item: Omit<StoredPurchaseItem, 'id' | 'goodsName' | 'receivedQty'>;
  /** What the shop wants to know of it, beside its place in the purchase. */
  line: Omit<NfeImportLine, 'itemId'>;
}

/** The lines of the invoice as lines of a purchase, linked to the shop's goods where these are known. */
export function linesOf(
  invoice: Invoice,
  found: readonly (FoundGoods | null)[],
  packSize: PackSizes = () => null,
): DraftLine[] {
  return invoice.items.map((item, place) => {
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
        // Invoices print it with up to 10 decimals. The value of the line stays the printed one.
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
 * In the unit in which the shop sells it, as far as the invoice or the last one tells it. Boxes enter as pieces where
 * they can't.
 */
function measureFor(
  item: InvoiceItem,
  goods: FoundGoods | null,
  packSize: PackSizes,
): InvoiceMeasure {
  const measures = measuresOf(item);
  const unit = goods?.product.unit ?? '';
  const told = quantityIn(unit, item.pieces ? [item.pieces, ...measures] : measures);
  const quantity =
    told ?? roundQty(item.sold.quantity * ((goods && packSize(item, goods.product)) ?? 0));
  if (!quantity) return item.pieces ?? item.sold;
  const { barcode } = item.pieces ?? item.sold;
  const { unitOriginal = unit } = measures.find((measure) => measure.unit === unit) ?? {};
  return { quantity, unit, unitOriginal, barcode };
}

/**
 * What the invoice adds to its lines and takes off them. Freight and the discount that no line has are as
 * printed; the rest is whatever is missing to the printed total, which the purchase always comes to. Of a gift the
 * discount takes all of it: it is one field to clear where it has to be paid after all.
 */
export function costsOf(invoice: Invoice, lines: readonly DraftLine[]) {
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
