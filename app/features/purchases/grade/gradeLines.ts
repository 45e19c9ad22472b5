import {
  expectedCostCents,
  type Product,
  type ProductVariant,
  roundQty,
  sumOf,
} from '@torvi/contracts';
import { changedLine, joinLines, splitLine } from '../items/changeLines.ts';
import { nameOf, newLineKey, type PurchaseDraftLine } from '../shared/purchaseDraft.ts';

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
  const paid = lines.find((line) => line.unitCostCents > 0 && line.unit === product.unit);
  const lastCostCents = paid?.unitCostCents ?? product.lastCostCents;
  return expectedCostCents({ ...product, lastCostCents }, variant) ?? 0;
}

interface Grade {
  product: Product;
  /** The variants that can be bought; null for a product without any. */
  variants: readonly (ProductVariant | null)[];
  quantities: GradeQuantities;
  /** Where one was typed, it holds for all. */
  costCents: number | undefined;
}

/**
 * The lines of a product as its grade has them. What the grade leaves alone stays as it was. Pieces that get another
 * variant, as those of an invoice with one line for all sizes, take their part of that line with them.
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
  // What was typed by hand has a cost for its own size.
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

/** The first lines give what they can: what has arrived of a line stays in it. */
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

/** Boxes hold whatever pieces the others don't account for. */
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

/** Parts of one line of the invoice that have the same variant are one line again. */
function withPart(lines: Lines, part: PurchaseDraftLine): PurchaseDraftLine[] {
  const same = lines.find(
    ({ description, supplierCode }) =>
      description === part.description && supplierCode === part.supplierCode,
  );
  return same
    ? lines.map((line) => (line === same ? joinLines(line, part) : line))
    : [...lines, part];
}

/** More than there was costs as much a piece as the first line. */
const withMore = (lines: Lines, quantity: number) =>
  lines.map((line, at) => {
    const more = at === 0 ? roundQty(quantity - piecesOf(lines)) : 0;
    return more > 0 ? changedLine(line, { quantity: roundQty(line.quantity + more) }) : line;
  });

/** What the grade has no field for: lines without a variant, or with one that the product has no more. */
const withoutPlace = (lines: Lines, variants: Grade['variants']) =>
  lines.filter((line) => variants.every((variant) => keyOf(line) !== keyOfVariant(variant)));

/** What arrived as a variant that is gone stays in the purchase. */
export const arrivedWithoutPlace = (lines: Lines, variants: Grade['variants']) =>
  withoutPlace(lines, variants)
    .filter(({ receivedQty }) => receivedQty > 0)
    .map((line) => (line.receivedQty < line.quantity ? splitLine(line)[0] : line));

/** What still has to be typed in the grade, or else leaves the purchase. */
export const linesToPlace = (lines: Lines, variants: Grade['variants']) =>
  withoutPlace(lines, variants).filter(
    ({ quantity, receivedQty }) => quantity === 0 || quantity > receivedQty,
  );

/** How many pieces they are. Boxes count for none: only who opens them knows what they hold. */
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
