import { roundHalfUp } from '../format/numbers.ts';
import { roundQty } from '../format/quantities.ts';
import { sumOf } from '../lists/sumOf.ts';
import { lineTotalCents } from '../sales/totals.ts';

/** A line as the sums need it. */
export interface CostedLine {
  quantity: number;
  totalCents: number;
}

/** What an invoice adds to its lines as a whole. Missing amounts count as 0. */
export interface PurchaseCosts {
  freightCents?: number | undefined;
  otherCostsCents?: number | undefined;
  discountCents?: number | undefined;
}

export interface PurchaseTotals {
  itemsTotalCents: number;
  freightCents: number;
  otherCostsCents: number;
  discountCents: number;
  /** Below 0 when the discount is larger than all the rest. */
  totalCents: number;
}

/** What a line costs with its share of freight, other costs and discount. */
export interface LandedCost {
  allocatedCents: number;
  landedTotalCents: number;
  landedUnitCostCents: number;
}

interface PricedLine {
  quantity: number;
  unitCostCents: number;
  discountCents: number;
  grossCents: number | null;
}

interface WithCost {
  costCents: number | null;
}

interface BoughtProduct extends WithCost {
  lastCostCents: number | null;
  variants: readonly WithCost[];
}

/**
 * What a piece is likely to cost when it is bought again: as much as the last time, unless variants have costs of
 * their own. Then the last purchase tells nothing of the others.
 */
export function expectedCostCents(
  { variants, costCents, lastCostCents }: BoughtProduct,
  variant: WithCost | null,
): number | null {
  const isShared = variants.every((each) => each.costCents === null);
  return (isShared ? lastCostCents : variant?.costCents) ?? costCents;
}

/**
 * The invoice's own value of a line while it agrees with what the line says now. Invoices round their unit
 * costs, so that half a cent a piece may be missing, and half a cent in all.
 */
export function consistentGrossCents({
  quantity,
  unitCostCents,
  grossCents,
}: Omit<PricedLine, 'discountCents'>): number | null {
  if (grossCents === null) return null;
  const pieces = roundQty(quantity);
  const isWithinRounding =
    Math.abs(grossCents - pieces * unitCostCents) <= pieces * 0.5 + 0.5 + 1e-9;
  return isWithinRounding ? grossCents : null;
}

/** What a line adds to the invoice. App and server show and store this figure. */
export function purchaseLineTotalCents(line: PricedLine): number {
  const grossCents =
    consistentGrossCents(line) ?? lineTotalCents(line.quantity, line.unitCostCents);
  return Math.max(0, grossCents - Math.max(0, line.discountCents));
}

const atLeastZero = (cents: number | undefined) => Math.max(0, roundHalfUp(cents ?? 0));

export function sumPurchaseTotals(
  lines: readonly CostedLine[],
  costs: PurchaseCosts,
): PurchaseTotals {
  const itemsTotalCents = sumOf(lines, (line) => atLeastZero(line.totalCents));
  const freightCents = atLeastZero(costs.freightCents);
  const otherCostsCents = atLeastZero(costs.otherCostsCents);
  const discountCents = atLeastZero(costs.discountCents);
  const totalCents = itemsTotalCents + freightCents + otherCostsCents - discountCents;
  return { itemsTotalCents, freightCents, otherCostsCents, discountCents, totalCents };
}

/**
 * Spreads freight, other costs and discount over the lines by their value, or by their pieces when nothing
 * has a value. The shares add up to the cent: the largest line takes what rounding leaves over.
 */
export function allocateLandedCost(
  lines: readonly CostedLine[],
  costs: PurchaseCosts,
): LandedCost[] {
  const totals = sumPurchaseTotals(lines, costs);
  const extra = totals.totalCents - totals.itemsTotalCents;
  const bases = lines.map((line) => atLeastZero(line.totalCents));
  const weights =
    totals.itemsTotalCents > 0
      ? bases
      : lines.map(({ quantity }) => Math.max(0, roundQty(quantity)));
  const whole = sumOf(weights, Number);
  const shares = weights.map((weight) => (whole > 0 ? roundHalfUp((extra * weight) / whole) : 0));

  const remainder = shares.reduce((left, share) => left - share, extra);
  const largest = weights.indexOf(Math.max(...weights));
  return lines.map(({ quantity }, index) => {
    const allocatedCents = (shares[index] ?? 0) + (index === largest ? remainder : 0);
    const landedTotalCents = (bases[index] ?? 0) + allocatedCents;
    const pieces = roundQty(quantity);
    const unitCents = pieces > 0 ? roundHalfUp(landedTotalCents / pieces) : 0;
    return { allocatedCents, landedTotalCents, landedUnitCostCents: Math.max(0, unitCents) };
  });
}
