import {
  consistentGrossCents,
  isSinglePiece,
  lineTotalCents,
  type Measure,
  quantityIn,
  roundHalfUp,
  roundQty,
} from '@torvi/contracts';
import { newLineKey, type PurchaseDraftLine } from '../shared/purchaseDraft.ts';

export type LineChanges = Partial<PurchaseDraftLine>;

type Priced = Pick<
  PurchaseDraftLine,
  'quantity' | 'unit' | 'unitCostCents' | 'grossCents' | 'measures'
>;

/** Until its quantity is typed, a line keeps the amount that it had. */
const grossOf = (line: Priced) =>
  line.quantity > 0
    ? (consistentGrossCents(line) ?? lineTotalCents(line.quantity, line.unitCostCents))
    : (line.grossCents ?? 0);

/** More or less of the same goods, for the same money. */
function withQuantity<Line extends Priced>(line: Line, quantity: number): Line {
  const grossCents = grossOf(line);
  const unitCostCents = quantity > 0 ? roundHalfUp(grossCents / quantity) : line.unitCostCents;
  return { ...line, quantity, grossCents, unitCostCents };
}

const knownIn = (unit: string, line: Priced) => quantityIn(unit, [line, ...(line.measures ?? [])]);

/** In the unit of its product, where that can be worked out. */
export function inProductUnit<Line extends Priced>(line: Line, unit: string | null): Line {
  const quantity = unit && unit !== line.unit && knownIn(unit, line);
  return quantity ? withQuantity({ ...line, unit }, quantity) : line;
}

/** Boxes are no pieces, and pieces no kilos: how many there are is typed where the invoice doesn't tell it. */
function inOtherUnit(line: PurchaseDraftLine, unit: string): PurchaseDraftLine {
  const isCounted = isSinglePiece(line.unit) && isSinglePiece(unit);
  // Some type the 36 pieces first, and change the unit of the 3 boxes then.
  const isTyped = line.measures?.some(
    (measure) => measure.unit === line.unit && line.quantity > measure.quantity,
  );
  const quantity = knownIn(unit, line) ?? (isCounted || isTyped ? line.quantity : 0);
  const { measures = [{ quantity: line.quantity, unit: line.unit }] } = line;
  return { ...withQuantity(line, quantity), unit, measures };
}

/** The invoice doesn't count it in this unit: it has a cost for the whole line alone. */
const isPricedAsWhole = ({ measures, unit, grossCents }: Priced) =>
  measures !== undefined && grossCents !== null && quantityIn(unit, measures) === null;

/** The invoice's own amount of a line goes when quantity or cost are no longer those of the invoice. */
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
 * Some pieces of a line, and the others: together they cost what the line did. Unless told otherwise, these are what
 * has arrived of it and what is still to come.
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

/** Two parts of one line of the invoice as one again. */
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

/** All parts of a line cost the same a piece, unless that is off by more than rounding. */
function withRoundCost(line: PurchaseDraftLine): PurchaseDraftLine {
  const { quantity, grossCents } = line;
  const isRound = quantity === 0 || consistentGrossCents(line) !== null;
  return isRound ? line : { ...line, unitCostCents: roundHalfUp((grossCents ?? 0) / quantity) };
}

/** Changes some lines alike, such as one cost for all variants of a product. */
export const changeLines = (
  lines: readonly PurchaseDraftLine[],
  keys: readonly string[],
  changes: LineChanges,
): PurchaseDraftLine[] =>
  lines.map((line) => (keys.includes(line.key) ? changedLine(line, changes) : line));
