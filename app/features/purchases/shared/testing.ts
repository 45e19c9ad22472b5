/*
 * Supplies ready-made purchase data to tests: one fixed item, and a function that turns it into a
 * draft line through the same conversion the form's module exports, so test lines take the shape
 * that purchaseItemToDraftLine gives them.
 */
import type { PurchaseItem } from '@torvi/contracts';
import { type PurchaseDraftLine, purchaseItemToDraftLine } from './purchaseDraft.ts';

/** Purchase item for tests: an invoice line that isn't linked to a product yet. */
export const sampleItem: PurchaseItem = {
  id: 'item',
  productId: null,
  variantId: null,
  productName: null,
  variantName: null,
  productCode: null,
  thumbUrl: null,
  productHasVariants: null,
  productUnit: null,
  description: 'CAMISETA BASICA',
  supplierCode: null,
  barcode: null,
  unit: 'un',
  quantity: 1,
  unitCostCents: 1000,
  discountCents: 0,
  grossCents: null,
  totalCents: 1000,
  receivedQty: 0,
  landedUnitCostCents: 1000,
  needsLink: true,
  unitMismatch: false,
  entersStock: true,
};

/**
 * Overrides are spread last and therefore win, also over fields that the conversion derived. Those
 * aren't worked out again from the overrides.
 */
export const sampleLine = (line: Partial<PurchaseDraftLine> = {}): PurchaseDraftLine => ({
  ...purchaseItemToDraftLine(sampleItem),
  ...line,
});
