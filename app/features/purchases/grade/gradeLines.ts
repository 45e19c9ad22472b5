import {
  expectedCostCents,
  type Product,
  type ProductVariant,
  roundQty,
  sumOf,
} from '@torvi/contracts';
import { changedLine, splitLine } from '../items/changeLines.ts';
import { newLineKey, type PurchaseDraftLine } from '../shared/purchaseDraft.ts';

/** By the variant's id, or `noVariant`. */
export type GradeQuantities = Readonly<Record<string, number>>;

/** Stands for a product that has no variants, and for a line whose variant is not chosen yet. */
export const noVariant = '_';

type Lines = readonly PurchaseDraftLine[];

const keyOfVariant = (variant: ProductVariant | null) => variant?.id ?? noVariant;
const keyOf = ({ variantId }: Pick<PurchaseDraftLine, 'variantId'>) => variantId ?? noVariant;

/** What was bought of a product by now. One variant may stand on several lines, such as paid and free pieces. */
export function quantitiesIn(lines: Lines): GradeQuantities {
  const quantities: Record<string, number> = {};
  for (const line of lines) {
    quantities[keyOf(line)] = roundQty((quantities[keyOf(line)] ?? 0) + line.quantity);
  }
  return quantities;
}

/** What is new in a purchase costs as much there as the others, unless it has a cost of its own. */
export function newCostCents(product: Product, variant: ProductVariant | null, lines: Lines) {
  const paid = lines.find(({ unitCostCents }) => unitCostCents > 0);
  const lastCostCents = paid?.unitCostCents ?? product.lastCostCents;
  return expectedCostCents({ ...product, lastCostCents }, variant) ?? 0;
}

interface Grade {
  product: Product;
  /** Those that can be bought; null for a product without any. */
  variants: readonly (ProductVariant | null)[];
  quantities: GradeQuantities;
  /** Where one was typed, it holds for all. */
  costCents: number | undefined;
}

/** The lines of a product as its grade has them. What the grade leaves alone stays as it was. */
export function linesOfGrade(lines: Lines, grade: Grade): PurchaseDraftLine[] {
  const { product, variants, quantities, costCents } = grade;
  return variants.flatMap((variant) => {
    const key = keyOfVariant(variant);
    const quantity = quantities[key] ?? 0;
    const own = lines.filter((line) => keyOf(line) === key);
    if (own.length > 0) {
      return withQuantity(own, quantity).map((line) =>
        costCents === undefined ? line : changedLine(line, { unitCostCents: costCents }),
      );
    }
    const unitCostCents = costCents ?? newCostCents(product, variant, lines);
    return quantity > 0 ? [newLine(product, variant, quantity, unitCostCents)] : [];
  });
}

/** What the grade has no field for: lines without a variant, or with one that the product has no more. */
const withoutPlace = (lines: Lines, variants: Grade['variants']) =>
  lines.filter((line) => variants.every((variant) => keyOf(line) !== keyOfVariant(variant)));

/** What arrived as a variant that is gone stays in the purchase. */
export const arrivedWithoutPlace = (lines: Lines, variants: Grade['variants']) =>
  withoutPlace(lines, variants)
    .filter(({ receivedQty }) => receivedQty > 0)
    .map((line) => (line.receivedQty < line.quantity ? splitLine(line)[0] : line));

/** How many pieces leave the purchase unless they are typed in the grade. */
export const piecesWithoutPlace = (lines: Lines, variants: Grade['variants']) =>
  roundQty(sumOf(withoutPlace(lines, variants), (line) => line.quantity - line.receivedQty));

/** The first line takes the difference, as far as it can: what has arrived of a line stays in it. */
function withQuantity(lines: Lines, quantity: number): PurchaseDraftLine[] {
  let missing = roundQty(quantity - sumOf(lines, (line) => line.quantity));
  return lines
    .map((line) => {
      const changed = Math.max(line.receivedQty, roundQty(line.quantity + missing));
      missing = roundQty(missing - (changed - line.quantity));
      return changedLine(line, { quantity: changed });
    })
    .filter((line) => line.quantity > 0);
}

function newLine(
  product: Product,
  variant: ProductVariant | null,
  quantity: number,
  unitCostCents: number,
): PurchaseDraftLine {
  return {
    key: newLineKey(),
    productId: product.id,
    productName: product.name,
    productUnit: product.unit,
    productHasVariants: product.variants.length > 0,
    productCode: variant?.sku ?? product.code,
    thumbUrl: product.images[0]?.thumbUrl ?? product.thumbUrl,
    variantId: variant?.id ?? null,
    variantName: variant?.name ?? null,
    description: [product.name, variant?.name].filter(Boolean).join(' ').slice(0, 200),
    supplierCode: null,
    barcode: variant?.barcode ?? product.barcode,
    unit: product.unit,
    quantity,
    unitCostCents,
    discountCents: 0,
    receivedQty: 0,
    grossCents: null,
  };
}

/** Puts the lines of a product where its first one stands, or at the end. */
export function replaceProduct(
  lines: Lines,
  productId: string,
  own: readonly PurchaseDraftLine[],
): PurchaseDraftLine[] {
  const others = lines.filter((line) => line.productId !== productId);
  const first = lines.findIndex((line) => line.productId === productId);
  return others.toSpliced(first < 0 ? others.length : first, 0, ...own);
}
