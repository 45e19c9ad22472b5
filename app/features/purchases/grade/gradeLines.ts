import { expectedCostCents, type Product, type ProductVariant, roundQty } from '@torvi/contracts';
import { newLineKey, type PurchaseDraftLine } from '../shared/purchaseDraft.ts';

/** By the variant's id, or `noVariant`. */
export type GradeQuantities = Readonly<Record<string, number>>;
/** In cents a piece, by the same keys. */
export type GradeCosts = Readonly<Record<string, number>>;

/** Stands for a product that has no variants, and for a line whose variant is not chosen yet. */
export const noVariant = '_';

export interface GradeResult {
  product: Product;
  lines: GradeLine[];
}

interface GradeLine {
  variant: ProductVariant | null;
  quantity: number;
  unitCostCents: number;
}

/** What a purchase has of a product by now, for its grade sheet. */
export function gradeInPurchase(lines: readonly PurchaseDraftLine[], productId: string) {
  const initial: Record<string, number> = {};
  const initialCosts: Record<string, number> = {};
  for (const line of lines.filter((each) => each.productId === productId)) {
    const key = line.variantId ?? noVariant;
    initial[key] = roundQty((initial[key] ?? 0) + line.quantity);
    initialCosts[key] ??= line.unitCostCents;
  }
  return { initial, initialCosts };
}

/** As the purchase has it. What is new in it costs as much as the others, unless it has a cost of its own. */
export function gradeCostCents(
  product: Product,
  variant: ProductVariant | null,
  bought: GradeCosts,
): number {
  const [lastCostCents = product.lastCostCents] = Object.values(bought);
  const expected = expectedCostCents({ ...product, lastCostCents }, variant);
  return bought[variant?.id ?? noVariant] ?? expected ?? 0;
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
  const own = result.lines.map((line) =>
    gradeLine(result.product, line, before.get(line.variant?.id ?? noVariant)),
  );

  const others = lines.filter((line) => !isOwn(line));
  const first = lines.findIndex(isOwn);
  return others.toSpliced(first < 0 ? others.length : first, 0, ...own);
}

function gradeLine(
  product: Product,
  { variant, quantity, unitCostCents }: GradeLine,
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
