import {
  consistentGrossCents,
  firstQuantityIn,
  isSinglePiece,
  lineTotalCents,
  type Measure,
  roundHalfUp,
  roundQty,
} from '@torvi/contracts';
import { newLineKey, type PurchaseDraftLine } from '../shared/purchaseDraft.ts';

export type LineChanges = Partial<PurchaseDraftLine>;

type Priced = Pick<
  PurchaseDraftLine,
  'quantity' | 'unit' | 'unitCostCents' | 'grossCents' | 'measures'
>;

/**
 * Returns the value of a line before its discount. While the quantity is 0, because the user hasn't typed it yet, the
 * line keeps its previous value.
 */
const grossOf = (line: Priced) =>
  line.quantity > 0
    ? (consistentGrossCents(line) ?? lineTotalCents(line.quantity, line.unitCostCents))
    : (line.grossCents ?? 0);

/** Changes the quantity of a line, but not its value. The unit cost changes instead. */
function withQuantity<Line extends Priced>(line: Line, quantity: number): Line {
  const grossCents = grossOf(line);
  const unitCostCents = quantity > 0 ? roundHalfUp(grossCents / quantity) : line.unitCostCents;
  return { ...line, quantity, grossCents, unitCostCents };
}

const knownIn = (unit: string, line: Priced) =>
  firstQuantityIn(unit, [line, ...(line.measures ?? [])]);

/** Converts a line to the unit of its product. Returns the same line if the quantity in this unit is unknown. */
export function inProductUnit<Line extends Priced>(line: Line, unit: string | null): Line {
  const quantity = unit && unit !== line.unit && knownIn(unit, line);
  return quantity ? withQuantity({ ...line, unit }, quantity) : line;
}

/**
 * Changes the unit of a line. If the quantity can't be converted, as from boxes to pieces, it becomes 0, and the user
 * has to enter it.
 */
function inOtherUnit(line: PurchaseDraftLine, unit: string): PurchaseDraftLine {
  const isCounted = isSinglePiece(line.unit) && isSinglePiece(unit);
  // If the user types 36 for a line of 3 boxes and then changes the unit to pieces, 36 is the number of pieces.
  const isTyped = line.measures?.some(
    (measure) => measure.unit === line.unit && line.quantity > measure.quantity,
  );
  const quantity = knownIn(unit, line) ?? (isCounted || isTyped ? line.quantity : 0);
  const { measures = [{ quantity: line.quantity, unit: line.unit }] } = line;
  return { ...withQuantity(line, quantity), unit, measures };
}

/** Tells whether the invoice has no quantity in the line's unit. Then only the cost of the whole line is known. */
const isPricedAsWhole = ({ measures, unit, grossCents }: Priced) =>
  measures !== undefined && grossCents !== null && firstQuantityIn(unit, measures) === null;

/**
 * Applies changes to a line. If the quantity or unit cost changes, the line's value on the invoice no longer applies
 * and is removed.
 */
export function changedLine(line: PurchaseDraftLine, changes: LineChanges): PurchaseDraftLine {
  const { unit, ...others } = changes;
  if (unit !== undefined && unit !== line.unit) return changedLine(inOtherUnit(line, unit), others);
  if (changes.quantity !== undefined && isPricedAsWhole(line)) {
    return withQuantity(line, changes.quantity);
  }
  const { quantity = line.quantity, unitCostCents = line.unitCostCents } = changes;
  const isInvoiced = quantity === line.quantity && unitCostCents === line.unitCostCents;
  return { ...line, ...changes, ...(!isInvoiced && { grossCents: null }) };
}

/**
 * Splits a line into two lines that together cost the same as before. By default, the first line contains the received
 * pieces, and the second line those that are still missing.
 */
export function splitLine(
  line: PurchaseDraftLine,
  pieces = line.receivedQty,
): [some: PurchaseDraftLine, others: PurchaseDraftLine] {
  const share = pieces / line.quantity;
  const some = withRoundCost({
    ...line,
    quantity: pieces,
    grossCents: roundHalfUp(grossOf(line) * share),
    discountCents: roundHalfUp(line.discountCents * share),
    ...measured(line, ({ quantity }) => quantity * share),
  });
  const { id, ...others } = combined(line, some, -1);
  return [some, { ...others, key: newLineKey(), receivedQty: 0 }];
}

export const joinLines = (line: PurchaseDraftLine, part: PurchaseDraftLine): PurchaseDraftLine =>
  combined(line, part, 1);

function combined(line: PurchaseDraftLine, part: PurchaseDraftLine, sign: 1 | -1) {
  return withRoundCost({
    ...line,
    quantity: roundQty(line.quantity + sign * part.quantity),
    grossCents: grossOf(line) + sign * grossOf(part),
    discountCents: line.discountCents + sign * part.discountCents,
    ...measured(line, ({ quantity, unit }) => {
      const same = part.measures?.find((each) => each.unit === unit);
      return quantity + sign * (same?.quantity ?? 0);
    }),
  });
}

const measured = ({ measures }: Priced, quantityOf: (measure: Measure) => number) =>
  measures && {
    measures: measures.map((each) => ({ ...each, quantity: roundQty(quantityOf(each)) })),
  };

/**
 * Recalculates the unit cost if it doesn't match the line's value. A rounding difference doesn't count, so that both
 * parts of a split line keep the same unit cost.
 */
function withRoundCost(line: PurchaseDraftLine): PurchaseDraftLine {
  const { quantity, grossCents } = line;
  const isRound = quantity === 0 || consistentGrossCents(line) !== null;
  return isRound ? line : { ...line, unitCostCents: roundHalfUp((grossCents ?? 0) / quantity) };
}

/** Applies the same changes to several lines, for example one cost for all variants of a product. */
export const changeLines = (
  lines: readonly PurchaseDraftLine[],
  keys: readonly string[],
  changes: LineChanges,
): PurchaseDraftLine[] =>
  lines.map((line) => (keys.includes(line.key) ? changedLine(line, changes) : line));
