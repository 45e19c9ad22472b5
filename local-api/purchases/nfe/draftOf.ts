import {
  type NfeImportLine,
  type OutputOf,
  purchaseLineTotalCents,
  type purchaseSchema,
  roundHalfUp,
  sumOf,
} from '@torvi/contracts';
import type { FoundGoods } from './findGoods.ts';
import type { Invoice, InvoiceItem, Measure } from './readInvoice.ts';

export interface DraftLine {
  item: OutputOf<typeof purchaseSchema>['items'][number];
  /** What the shop wants to know of it, beside its place in the purchase. */
  line: Omit<NfeImportLine, 'itemId'>;
}

/** The lines of the invoice as lines of a purchase, linked to the shop's goods where these are known. */
export function linesOf(
  invoice: Invoice,
  findGoods: (item: InvoiceItem) => FoundGoods | null,
): DraftLine[] {
  return invoice.items.map((item) => {
    const goods = findGoods(item);
    const { quantity, unit, unitOriginal, barcode } = measureFor(item, goods);
    const { number, description, supplierCode, grossCents, discountCents } = item;
    return {
      item: {
        productId: goods?.product.id ?? null,
        variantId: goods?.variantId ?? null,
        description,
        supplierCode,
        barcode,
        unit,
        quantity,
        // Invoices print it with up to 10 decimals. The value of the line stays the printed one.
        unitCostCents: roundHalfUp(grossCents / quantity),
        discountCents,
        grossCents,
      },
      line: {
        nfeItemNumber: number,
        description,
        unitOriginal,
        unit,
        supplierCode,
        barcode,
        match: goods && { by: goods.by, confidence: goods.confidence },
      },
    };
  });
}

/** Boxes enter as pieces when the invoice tells how many they hold, unless the shop sells them as boxes. */
function measureFor({ sold, pieces }: InvoiceItem, goods: FoundGoods | null): Measure {
  if (!pieces || goods?.product.unit === sold.unit) return sold;
  return pieces;
}

/**
 * What the invoice adds to its lines and takes off them. Freight and the discount that no line has are as
 * printed; the rest is whatever is missing to the printed total, which the purchase always comes to.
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
    discountCents: discountCents + Math.max(0, -restCents),
  };
}
