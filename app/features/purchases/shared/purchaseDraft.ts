import {
  allocateLandedCost,
  type CostedLine,
  consistentGrossCents,
  type DayKey,
  joined,
  type LandedCost,
  type Measure,
  maxItemTextLength,
  normalizeInvoiceKey,
  type PaymentMethodType,
  type Purchase,
  type PurchaseCosts,
  type PurchaseInstallment,
  type PurchaseItem,
  type PurchaseSaveRequest,
  type PurchaseTotals,
  purchaseLineTotalCents,
  roundHalfUp,
  roundQty,
  sumByUnit,
  sumPurchaseTotals,
} from '@torvi/contracts';
import { lacksUnitConversion } from './lineIssue.ts';

/** Values in the form of a purchase. They may contain unsaved changes. */
export interface PurchaseDraft {
  supplierId: string | null;
  /** Name for display. It isn't sent to the server. */
  supplierName: string | null;
  invoiceNumber: string;
  invoiceKey: string;
  issueDate: DayKey | '';
  expectedDate: DayKey | '';
  freightCents: number;
  otherCostsCents: number;
  discountCents: number;
  paymentMethod: PaymentMethodType | '';
  installments: DraftInstallment[];
  /**
   * Key of the payment terms that the installments follow. Null: there are none, or the user has edited the
   * installments.
   */
  planTerm: string | null;
  notes: string;
  lines: PurchaseDraftLine[];
}

export interface DraftInstallment extends PurchaseInstallment {
  key: string;
}

export interface PurchaseDraftLine
  extends Omit<
    PurchaseItem,
    'id' | 'totalCents' | 'landedUnitCostCents' | 'needsLink' | 'unitMismatch' | 'entersStock'
  > {
  /** Identifies the line in the form, even if its position changes. */
  key: string;
  /** Absent: the line isn't saved yet. */
  id?: string;
}

/** Values that another page fills in for a new purchase. */
export interface PurchasePrefill {
  supplierId?: string;
  supplierName?: string | null;
  lines?: PrefillLine[];
}

export interface PrefillLine {
  productId: string;
  variantId: string | null;
  productName: string;
  variantName: string | null;
  thumbUrl: string | null;
  sku: string | null;
  /** Unit in which the store sells the product. Absent: "un". */
  unit?: string | undefined;
  quantity: number;
  unitCostCents: number | null;
}

let keysMade = 0;
export const newLineKey = () => `l${Date.now().toString(36)}${(keysMade++).toString(36)}`;

export function emptyPurchaseDraft(): PurchaseDraft {
  return {
    supplierId: null,
    supplierName: null,
    invoiceNumber: '',
    invoiceKey: '',
    issueDate: '',
    expectedDate: '',
    freightCents: 0,
    otherCostsCents: 0,
    discountCents: 0,
    paymentMethod: '',
    installments: [],
    planTerm: null,
    notes: '',
    lines: [],
  };
}

export function purchaseToDraft(purchase: Purchase): PurchaseDraft {
  return {
    supplierId: purchase.supplierId,
    supplierName: purchase.supplierName,
    invoiceNumber: purchase.invoiceNumber ?? '',
    invoiceKey: purchase.invoiceKey ?? '',
    issueDate: purchase.issueDate ?? '',
    expectedDate: purchase.expectedDate ?? '',
    freightCents: purchase.freightCents,
    otherCostsCents: purchase.otherCostsCents,
    discountCents: purchase.discountCents,
    paymentMethod: purchase.paymentMethod ?? '',
    // The keys are the same each time, so that an unchanged purchase doesn't render again after it is reloaded.
    installments: purchase.installments.map((each, at) => ({ ...each, key: String(at) })),
    planTerm: null,
    notes: purchase.notes ?? '',
    lines: purchase.items.map(purchaseItemToDraftLine),
  };
}

/**
 * Converts a saved item to a line of the form. Totals and final costs are left out, because the form calculates them.
 */
export function purchaseItemToDraftLine({
  totalCents,
  landedUnitCostCents,
  needsLink,
  unitMismatch,
  entersStock,
  ...line
}: PurchaseItem): PurchaseDraftLine {
  return { ...line, key: line.id };
}

export function draftFromPrefill(prefill?: PurchasePrefill | null): PurchaseDraft {
  const { supplierId = null, supplierName = null, lines = [] } = prefill ?? {};
  return {
    ...emptyPurchaseDraft(),
    supplierId,
    supplierName: supplierId && supplierName,
    lines: lines.filter(({ productId, quantity }) => productId && quantity > 0).map(prefilledLine),
  };
}

function prefilledLine({
  sku,
  unit = 'un',
  unitCostCents,
  ...line
}: PrefillLine): PurchaseDraftLine {
  return {
    ...line,
    key: newLineKey(),
    productCode: sku,
    productHasVariants: line.variantId !== null,
    productUnit: null,
    description: nameOf(line),
    supplierCode: null,
    barcode: null,
    unit,
    unitCostCents: unitCostCents ?? 0,
    discountCents: 0,
    grossCents: null,
    receivedQty: 0,
  };
}

type Named = Pick<PurchaseDraftLine, 'productName' | 'variantName'>;

/** Returns the description for a line with a known product: the names of the product and variant. */
export const nameOf = ({ productName, variantName }: Named) =>
  joined(' ', [productName, variantName]).slice(0, maxItemTextLength);

/**
 * Returns the request that saves a draft. Drafts with the same content give the same request, which is used to detect
 * unsaved changes.
 */
export function draftToPayload(draft: PurchaseDraft) {
  return {
    supplierId: draft.supplierId,
    invoiceNumber: draft.invoiceNumber.trim() || null,
    invoiceKey: normalizeInvoiceKey(draft.invoiceKey) || null,
    issueDate: draft.issueDate || null,
    expectedDate: draft.expectedDate || null,
    freightCents: draft.freightCents,
    otherCostsCents: draft.otherCostsCents,
    discountCents: draft.discountCents,
    paymentMethod: draft.paymentMethod || null,
    installments: draft.installments.map(({ dueDate, amountCents, paid }) => ({
      dueDate,
      amountCents,
      paid,
    })),
    notes: draft.notes.trim() || null,
    items: draft.lines.map(itemOf),
  } satisfies PurchaseSaveRequest;
}

function itemOf(line: PurchaseDraftLine) {
  return {
    ...(line.id !== undefined && { id: line.id }),
    productId: line.productId,
    variantId: line.productId && line.variantId,
    description: line.description.trim().slice(0, maxItemTextLength) || nameOf(line) || 'Item',
    note: line.note,
    supplierCode: line.supplierCode,
    barcode: line.barcode,
    unit: line.unit || 'un',
    quantity: roundQty(line.quantity),
    measures: line.measures?.map(({ quantity, unit }) => ({ quantity, unit })),
    unitCostCents: Math.max(0, roundHalfUp(line.unitCostCents)),
    discountCents: Math.max(0, roundHalfUp(line.discountCents)),
    grossCents: consistentGrossCents(line),
  };
}

/** Returns what saving the draft would store, without the ids of the items, which the server assigns. */
export function purchaseContent(draft: PurchaseDraft) {
  const { items, ...fields } = draftToPayload(draft);
  return { ...fields, items: items.map(({ id, ...item }) => item) };
}

export const draftFingerprint = (draft: PurchaseDraft) => JSON.stringify(draftToPayload(draft));

export interface DraftTotals {
  totals: PurchaseTotals;
  /** Costs of the lines including freight, other costs and discount, in the same order as the lines. */
  landed: LandedCost[];
  goods: Measure[];
}

/** Adds up the quantities of the lines by unit. Empty: unknown, because some boxes have unknown contents. */
export const goodsIn = (lines: readonly PurchaseDraftLine[]): Measure[] =>
  lines.some(lacksUnitConversion) ? [] : sumByUnit(lines);

type Priced = Pick<PurchaseDraft, 'lines' | 'freightCents' | 'otherCostsCents' | 'discountCents'>;

export function computeDraftTotals({ lines, ...costs }: Priced): DraftTotals {
  const costed: CostedLine[] = lines.map((line) => ({
    quantity: line.quantity,
    totalCents: purchaseLineTotalCents(line),
  }));
  const { freightCents, otherCostsCents, discountCents }: PurchaseCosts = costs;
  const extra = { freightCents, otherCostsCents, discountCents };
  return {
    totals: sumPurchaseTotals(costed, extra),
    landed: allocateLandedCost(costed, extra),
    goods: goodsIn(lines),
  };
}

export interface DraftLineGroup {
  key: string;
  productId: string | null;
  title: string;
  thumbUrl: string | null;
  hasVariants: boolean;
  /** Lines of the group, with their position in the purchase. */
  lines: { line: PurchaseDraftLine; index: number }[];
}

/**
 * Groups the lines of each product with variants, at the position of the first one. Every other line is a group of its
 * own.
 */
export function groupLinesByProduct(lines: readonly PurchaseDraftLine[]): DraftLineGroup[] {
  const groups = new Map<string, DraftLineGroup>();
  lines.forEach((line, index) => {
    const hasVariants = Boolean(line.productId && line.productHasVariants);
    const key = hasVariants ? `p:${line.productId}` : `l:${line.key}`;
    const group = groups.get(key);
    if (group) {
      group.lines.push({ line, index });
      return;
    }
    groups.set(key, {
      key,
      productId: line.productId,
      title: line.productName ?? line.description,
      thumbUrl: line.thumbUrl,
      hasVariants,
      lines: [{ line, index }],
    });
  });
  return [...groups.values()];
}
