import { type Product, type ProductVariant, roundQty } from '@torvi/contracts';
import { newLineKey, type PurchaseDraftLine } from '../shared/purchaseDraft.ts';

/** By the variant's id, or `noVariant`. */
export type GradeQuantities = Readonly<Record<string, number>>;

/** Stands for a product that has no variants, and for a line whose variant is not chosen yet. */
export const noVariant = '_';

export interface GradeResult {
  product: Product;
  /** Of one piece, whatever its colour and size. */
  unitCostCents: number;
  lines: { variant: ProductVariant | null; quantity: number }[];
}

/** What a purchase has of a product by now, for its grade sheet. */
export function gradeInPurchase(lines: readonly PurchaseDraftLine[], productId: string) {
  const own = lines.filter((line) => line.productId === productId);
  const initial: Record<string, number> = {};
  for (const { variantId, quantity } of own) {
    const key = variantId ?? noVariant;
    initial[key] = roundQty((initial[key] ?? 0) + quantity);
  }
  return { initial, initialCostCents: own[0]?.unitCostCents ?? null };
}

/** Puts what the grade sheet says in the place of all lines of its product. */
export function applyGradeResult(
  lines: readonly PurchaseDraftLine[],
  result: GradeResult,
): PurchaseDraftLine[] {
  const isOwn = (line: PurchaseDraftLine) => line.productId === result.product.id;
  const before = new Map(
    lines.filter(isOwn).map((line) => [line.variantId ?? noVariant, line] as const),
  );
  const own = result.lines.map(({ variant, quantity }) =>
    gradeLine(result, variant, quantity, before.get(variant?.id ?? noVariant)),
  );

  const others = lines.filter((line) => !isOwn(line));
  const first = lines.findIndex(isOwn);
  return others.toSpliced(first < 0 ? others.length : first, 0, ...own);
}

function gradeLine(
  { product, unitCostCents }: GradeResult,
  variant: ProductVariant | null,
  quantity: number,
  before: PurchaseDraftLine | undefined,
): PurchaseDraftLine {
  const name = [product.name, variant?.name].filter(Boolean).join(' ');
  const isUnchanged = before?.quantity === quantity && before.unitCostCents === unitCostCents;
  return {
    key: before?.key ?? newLineKey(),
    ...(before?.id !== undefined && { id: before.id }),
    productId: product.id,
    productName: product.name,
    productUnit: product.unit,
    productHasVariants: product.variants.length > 0,
    productCode: variant?.sku ?? product.code,
    thumbUrl: product.images[0]?.thumbUrl ?? product.thumbUrl,
    variantId: variant?.id ?? null,
    variantName: variant?.name ?? null,
    description: before?.description ?? name.slice(0, 200),
    supplierCode: before?.supplierCode ?? null,
    barcode: before?.barcode ?? variant?.barcode ?? product.barcode,
    unit: before?.unit ?? product.unit,
    quantity,
    unitCostCents,
    discountCents: before?.discountCents ?? 0,
    receivedQty: before?.receivedQty ?? 0,
    grossCents: isUnchanged ? before.grossCents : null,
  };
}
