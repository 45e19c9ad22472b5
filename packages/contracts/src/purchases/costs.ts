import { roundHalfUp } from '../format/numbers.ts';
import { roundQty } from '../format/quantities.ts';
import { sumOf } from '../lists/sumOf.ts';
import { lineTotalCents } from '../sales/totals.ts';

export interface CostedLine {
  quantity: number;
  totalCents: number;
}

/** Amounts that an invoice adds to or subtracts from the sum of its lines. Undefined: 0. */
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
  /** Total of the purchase. Negative if the discount is larger than everything else. */
  totalCents: number;
}

/** Cost of a line including its share of freight, other costs and discount. */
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
 * Returns the expected unit cost of the next purchase. Usually, this is the cost in the last purchase. If the variants
 * have different costs, the average cost is used instead, because the last purchase may have been another variant.
 * Null: unknown.
 */
export function expectedCostCents(
  { variants, costCents, lastCostCents }: BoughtProduct,
  variant: WithCost | null,
): number | null {
  const isShared = variants.every((each) => each.costCents === null);
  return (isShared ? lastCostCents : variant?.costCents) ?? costCents;
}

/**
 * Returns the value of a line as printed on the invoice. Null: it is unknown, or no longer matches quantity and unit
 * cost. A difference of half a cent per piece plus half a cent is allowed, because invoices round unit costs.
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

/** Calculates the value of a line after its discount. Both app and server use this function. */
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
 * Spreads freight, other costs and discount over the lines in proportion to their values, or to their quantities if no
 * line has a value. The largest line takes the rounding difference, so that the shares add up exactly.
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
