import { groupedBy, type ProductVariant, roundHalfUp, sumOf } from '@torvi/contracts';
import type { StoredProduct } from './products.ts';

/** Pieces that came of some goods, or somebody's word on what they cost. All costs follow from these. */
export interface Arrival {
  /** Null: of a product without variants, or for all that share its cost. */
  variantId: string | null;
  /** How many there were before. */
  held: number;
  quantity: number;
  unitCostCents: number;
  receivedAt: string;
  isTyped?: true;
  /** With which purchase they came, and on which of its lines. */
  purchaseId?: string | null;
  itemId?: string | null | undefined;
}

/** What a product costs from a moment on, and those of its variants that cost something else. */
export interface Costs {
  since: string;
  /** What came then. Nothing did when somebody typed a cost. */
  cameId?: string | null;
  productCents: number | null;
  ownCents: ReadonlyMap<string | null, number>;
}

type Sizes = readonly Pick<ProductVariant, 'id' | 'priceCents'>[];

export const costIn = ({ productCents, ownCents }: Costs, variantId: string | null) =>
  ownCents.get(variantId) ?? productCents;

/** What goods cost at a moment. Before anybody knew, they cost what was known first. */
export function costAt(history: readonly Costs[], variantId: string | null, at: string) {
  const place = history.findLastIndex(({ since }) => since <= at);
  const known = history.slice(Math.max(0, place)).map((costs) => costIn(costs, variantId));
  return known.find((cents) => cents !== null) ?? null;
}

/** Costs that are further apart than this are those of different goods. */
const sharedWithin = 0.05;

/** What a product cost after each arrival. Every variant has a moving average of its own. */
export function costsThrough({ variants }: { variants: Sizes }, all: readonly Arrival[]): Costs[] {
  const averages = new Map<string | null, number | null>();
  // Those that were given up as well: their sales follow too.
  const ids = new Set(
    [...variants, ...all.map(({ variantId: id }) => ({ id }))].map(({ id }) => id),
  );
  let costs: Omit<Costs, 'since' | 'cameId'> = { productCents: null, ownCents: new Map() };
  return [...groupedBy(all, receiptOf).values()].flatMap((pieces) => {
    const [first] = pieces;
    if (!first) return [];
    const { ownCents, productCents } = costs;
    const sharing = [null, ...ids].filter((id) => !ownCents.has(id));
    for (const id of first.variantId === null ? new Set(sharing) : [first.variantId]) {
      averages.set(id, averaged(averages.get(id) ?? productCents, pieces));
    }
    costs = sharedCosts(variants, averages, averages.get(first.variantId) ?? null);
    averages.set(null, costs.productCents);
    const came = first.isTyped ? {} : { cameId: first.variantId };
    return [{ since: first.receivedAt, ...came, ...costs }];
  });
}

/** What was received at once is rounded together, not one by one. */
const receiptOf = (arrival: Arrival) =>
  arrival.purchaseId ? `${arrival.receivedAt} ${arrival.variantId}` : arrival;

function averaged(costCents: number | null, pieces: readonly Arrival[]): number | null {
  const held = pieces[0]?.held ?? 0;
  const quantity = sumOf(pieces, (each) => each.quantity);
  const valueCents = sumOf(pieces, (each) => each.quantity * each.unitCostCents);
  if (costCents !== null && held > 0) {
    return roundHalfUp((held * costCents + valueCents) / (held + quantity));
  }
  // A gift doesn't tell what the next one will cost.
  if (valueCents === 0 && costCents !== null && !pieces[0]?.isTyped) return costCents;
  return quantity > 0 ? roundHalfUp(valueCents / quantity) : null;
}

/** Near the first variant that sells at the product's price, all cost the same. What was free has no say. */
function sharedCosts(
  variants: Sizes,
  averages: ReadonlyMap<string | null, number | null>,
  latestCents: number | null,
): Omit<Costs, 'since' | 'cameId'> {
  const paid = variants.filter(({ id }) => (averages.get(id) ?? 0) > 0);
  const leader = paid.find(({ priceCents }) => priceCents === null) ?? paid[0];
  const productCents = (leader && averages.get(leader.id)) ?? latestCents;
  const isNear = (cents: number) =>
    Math.abs(cents - (productCents ?? 0)) <= (productCents ?? 0) * sharedWithin;
  const ownCents = new Map<string | null, number>();
  for (const [id, cents] of averages) {
    if (id !== null && cents !== null && !isNear(cents)) ownCents.set(id, cents);
  }
  return { productCents, ownCents };
}

/** Pieces that are about to enter the stock. */
export function newArrival(
  { manageStock, stock }: StoredProduct,
  variant: ProductVariant | null,
  pieces: Omit<Arrival, 'variantId' | 'held'>,
): Arrival {
  // What nobody counts says nothing of how much there is.
  const held = manageStock ? (variant ?? { stock }).stock : 0;
  return { ...pieces, variantId: variant?.id ?? null, held };
}

/** Somebody's word on what goods cost: from then on it holds, as if all there is had come at it. */
export const typedCost = (
  variantId: string | null,
  costCents: number | null,
  receivedAt: string,
): Arrival => ({
  variantId,
  held: 0,
  quantity: costCents === null ? 0 : 1,
  unitCostCents: costCents ?? 0,
  receivedAt,
  isTyped: true,
});
