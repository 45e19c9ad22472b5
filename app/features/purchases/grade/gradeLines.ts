import {
  expectedCostCents,
  type Product,
  type ProductVariant,
  roundQty,
  sumOf,
} from '@torvi/contracts';
import { changedLine, joinLines, splitLine } from '../items/changeLines.ts';
import { nameOf, newLineKey, type PurchaseDraftLine } from '../shared/purchaseDraft.ts';

/** Quantities by the id of the variant, or by `noVariant`. */
export type GradeQuantities = Readonly<Record<string, number>>;

/** Key for products without variants, and for lines whose variant hasn't been chosen yet. */
export const noVariant = '_';

type Lines = readonly PurchaseDraftLine[];

const keyOfVariant = (variant: ProductVariant | null) => variant?.id ?? noVariant;
const keyOf = ({ variantId }: Pick<PurchaseDraftLine, 'variantId'>) => variantId ?? noVariant;

/**
 * Adds up the quantities of a product's lines by variant. A variant may have several lines, for example paid and free
 * pieces.
 */
export function quantitiesIn(lines: Lines): GradeQuantities {
  const quantities: Record<string, number> = {};
  for (const line of lines) {
    quantities[keyOf(line)] = roundQty((quantities[keyOf(line)] ?? 0) + line.quantity);
  }
  return quantities;
}

/**
 * Suggests the unit cost of a variant that is added to a purchase. If the product's variants have costs of their own,
 * this is the variant's average cost. Otherwise, it is the cost in the product's other lines. Without such lines, it is
 * the cost of the last purchase.
 */
export function newCostCents(product: Product, variant: ProductVariant | null, lines: Lines) {
  const paid = lines.find((line) => line.unitCostCents > 0 && line.unit === product.unit);
  const lastCostCents = paid?.unitCostCents ?? product.lastCostCents;
  return expectedCostCents({ ...product, lastCostCents }, variant) ?? 0;
}

interface Grade {
  product: Product;
  /** Variants that can be bought. Null stands for a product without variants. */
  variants: readonly (ProductVariant | null)[];
  quantities: GradeQuantities;
  /** Unit cost for all variants. Undefined: the user hasn't entered one, so the lines keep their costs. */
  costCents: number | undefined;
}

/**
 * Returns the lines of a product after its quantities were edited. Unchanged variants keep their lines. If pieces move
 * to another variant, their share of the line's cost moves too. This happens, for example, when the user divides an
 * invoice line among several sizes.
 */
export function linesOfGrade(lines: Lines, grade: Grade): PurchaseDraftLine[] {
  const { product, variants, quantities, costCents } = grade;
  const rows = variants.map((variant) => {
    const before = lines.filter((line) => keyOf(line) === keyOfVariant(variant));
    const quantity = quantities[keyOfVariant(variant)] ?? 0;
    const isTyped = quantity > 0 && quantity !== piecesOf(before);
    const own = isTyped ? countedIn(product.unit, before, quantity) : before;
    return { variant, quantity, ...takePieces(own, piecesOf(own) - quantity) };
  });
  const missing = sumOf(rows, ({ quantity, left }) => Math.max(0, quantity - piecesOf(left)));
  // Only pieces from an invoice can move to another variant. Lines without a supplier code were added by hand, with the
  // cost of their own variant.
  const invoiced = rows.flatMap(({ taken }) => taken.filter((line) => line.supplierCode !== null));
  let free: Lines = countedIn(
    product.unit,
    [...withoutPlace(lines, variants), ...invoiced],
    missing,
  );

  return rows.flatMap(({ variant, quantity, left: own }) => {
    const { taken, left } = takePieces(free, quantity - piecesOf(own));
    free = left;
    const placed = taken.map((line) => ({ ...line, ...goodsFields(product, variant) }));
    const all = withMore(placed.reduce(withPart, own), quantity);
    if (all.length === 0 && quantity > 0) {
      return newLine(
        product,
        variant,
        quantity,
        costCents ?? newCostCents(product, variant, lines),
      );
    }
    return costCents === undefined
      ? all
      : all.map((line) => changedLine(line, { unitCostCents: costCents }));
  });
}

const piecesOf = (lines: Lines) => roundQty(sumOf(lines, ({ quantity }) => quantity));

/**
 * Takes pieces out of the lines, beginning with the first line. Pieces that were already received stay in their lines.
 */
function takePieces(lines: Lines, pieces: number) {
  const taken: PurchaseDraftLine[] = [];
  const left: PurchaseDraftLine[] = [];
  for (const line of lines) {
    const wanted = roundQty(pieces - piecesOf(taken));
    const given = Math.min(wanted, roundQty(line.quantity - line.receivedQty));
    if (given <= 0) {
      left.push(line);
    } else if (given === line.quantity) {
      taken.push(line);
    } else {
      const [rest, part] = splitLine(line, roundQty(line.quantity - given));
      left.push(rest);
      taken.push(part);
    }
  }
  return { taken, left };
}

/**
 * Converts lines to another unit. If the number of pieces in a box is unknown, it is calculated from the total
 * `pieces`: if 24 pieces are missing and there are 2 boxes, each box has 12.
 */
function countedIn(unit: string, lines: Lines, pieces: number): PurchaseDraftLine[] {
  const counted = lines.map((line) => changedLine(line, { unit }));
  let missing = pieces - piecesOf(counted);
  let boxes = sumOf(counted, boxesIn);
  return counted.map((line) => {
    if (line.quantity > 0 || missing <= 0) return line;
    const quantity = Math.round((missing * boxesIn(line)) / boxes);
    missing -= quantity;
    boxes -= boxesIn(line);
    return changedLine(line, { quantity });
  });
}

const boxesIn = ({ quantity, measures }: PurchaseDraftLine) =>
  quantity > 0 ? 0 : (measures?.[0]?.quantity ?? 0);

/** Adds a part of an invoice line to the lines of a variant. Parts of the same invoice line are joined again. */
function withPart(lines: Lines, part: PurchaseDraftLine): PurchaseDraftLine[] {
  const same = lines.find(
    ({ description, supplierCode }) =>
      description === part.description && supplierCode === part.supplierCode,
  );
  return same
    ? lines.map((line) => (line === same ? joinLines(line, part) : line))
    : [...lines, part];
}

/**
 * If the lines have fewer pieces than `quantity`, adds the missing pieces to the first line, at the unit cost of that
 * line.
 */
const withMore = (lines: Lines, quantity: number) =>
  lines.map((line, at) => {
    const more = at === 0 ? roundQty(quantity - piecesOf(lines)) : 0;
    return more > 0 ? changedLine(line, { quantity: roundQty(line.quantity + more) }) : line;
  });

/** Returns the lines that don't belong to any of the variants: none was chosen, or the variant no longer exists. */
const withoutPlace = (lines: Lines, variants: Grade['variants']) =>
  lines.filter((line) => variants.every((variant) => keyOf(line) !== keyOfVariant(variant)));

/** Returns the received pieces that don't belong to any of the variants. They always stay in the purchase. */
export const arrivedWithoutPlace = (lines: Lines, variants: Grade['variants']) =>
  withoutPlace(lines, variants)
    .filter(({ receivedQty }) => receivedQty > 0)
    .map((line) => (line.receivedQty < line.quantity ? splitLine(line)[0] : line));

/** Returns the lines whose pieces still need a variant. Pieces that don't get one are removed from the purchase. */
export const linesToPlace = (lines: Lines, variants: Grade['variants']) =>
  withoutPlace(lines, variants).filter(
    ({ quantity, receivedQty }) => quantity === 0 || quantity > receivedQty,
  );

/** Counts the pieces in these lines that haven't been received yet. Boxes with unknown contents count as 0. */
export const piecesToPlace = (lines: Lines, unit: string) =>
  roundQty(
    sumOf(countedIn(unit, lines, 0), (line) => Math.max(0, line.quantity - line.receivedQty)),
  );

const goodsFields = (product: Product, variant: ProductVariant | null) => ({
  productId: product.id,
  productName: product.name,
  productUnit: product.unit,
  productHasVariants: product.variants.length > 0,
  productCode: variant?.sku ?? product.code,
  thumbUrl: product.images[0]?.thumbUrl ?? product.thumbUrl,
  variantId: variant?.id ?? null,
  variantName: variant?.name ?? null,
});

function newLine(
  product: Product,
  variant: ProductVariant | null,
  quantity: number,
  unitCostCents: number,
): PurchaseDraftLine {
  const goods = goodsFields(product, variant);
  return {
    ...goods,
    key: newLineKey(),
    description: nameOf(goods),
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

/** Replaces the lines of a product, at the position of its first line. A new product is added at the end. */
export function replaceProduct(
  lines: Lines,
  productId: string,
  own: readonly PurchaseDraftLine[],
): PurchaseDraftLine[] {
  const others = lines.filter((line) => line.productId !== productId);
  const first = lines.findIndex((line) => line.productId === productId);
  return others.toSpliced(first < 0 ? others.length : first, 0, ...own);
}
