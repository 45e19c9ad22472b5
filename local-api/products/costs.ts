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
  productCents: number | null;
  ownCents: ReadonlyMap<string | null, number>;
}

type Sizes = readonly Pick<ProductVariant, 'id' | 'priceCents'>[];

export const costIn = ({ productCents, ownCents }: Costs, variantId: string | null) =>
  ownCents.get(variantId) ?? productCents;

/** What goods cost at a moment, and since when. Before anybody knew, they cost what was known first. */
export function costAt(history: readonly Costs[], variantId: string | null, at: string) {
  const place = history.findLastIndex(({ since }) => since <= at);
  for (const costs of history.slice(Math.max(0, place))) {
    const unitCostCents = costIn(costs, variantId);
    if (unitCostCents !== null) return { unitCostCents, since: costs.since };
  }
  return undefined;
}

/** Costs that are further apart than this are those of different goods. */
const sharedWithin = 0.05;

/** What a product cost after each arrival. Every variant that came has a moving average of its own. */
export function costsThrough({ variants }: { variants: Sizes }, all: readonly Arrival[]): Costs[] {
  const averages: Averages = new Map();
  /** Costs that say nothing of other variants. */
  const alone = firstCosts(variants, all);
  let costs = sharedCosts(variants, averages, alone);
  return [...groupedBy(all, occasionOf).values()].map((pieces) => {
    const { productCents, ownCents } = costs;
    for (const [id, came] of groupedBy(pieces, ({ variantId }) => variantId)) {
      const cents = averaged(averages.get(id) ?? alone.get(id) ?? productCents, came);
      const isTyped = came[0]?.isTyped;
      // A word on the product is one on each variant that shares its cost.
      const isMeant = (each: string | null) =>
        each === id || (isTyped && id === null && !ownCents.has(each));
      for (const known of [averages, alone]) {
        for (const each of known.keys()) if (isMeant(each)) known.delete(each);
      }
      if (cents !== null) (isTyped && id !== null ? alone : averages).set(id, cents);
    }
    costs = sharedCosts(variants, averages, alone);
    // A size that joins the others begins at their cost.
    const { productCents: sharedCents } = costs;
    if (averages.has(null) && sharedCents !== null) averages.set(null, sharedCents);
    return { since: pieces[0]?.receivedAt ?? '', ...costs };
  });
}

type Averages = Map<string | null, number>;

/** What comes at once is rounded together, and what somebody says at once holds together. */
const occasionOf = ({ receivedAt, isTyped }: Arrival) => `${receivedAt} ${isTyped}`;

/** A size with a price of its own had cost what it first came at, unless somebody had said what all cost. */
function firstCosts(variants: Sizes, all: readonly Arrival[]): Averages {
  const costs: Averages = new Map();
  for (const { id, priceCents } of variants) {
    const first = all.find(({ variantId }) => variantId === null || variantId === id);
    if (priceCents !== null && first?.variantId === id) costs.set(id, first.unitCostCents);
  }
  return costs;
}

function averaged(costCents: number | null, pieces: readonly Arrival[]): number | null {
  const held = pieces[0]?.held ?? 0;
  const quantity = sumOf(pieces, (each) => each.quantity);
  const valueCents = sumOf(pieces, (each) => each.quantity * each.unitCostCents);
  const last = pieces.at(-1);
  if (last?.isTyped) return last.quantity > 0 ? last.unitCostCents : null;
  if (costCents !== null && held > 0) {
    return roundHalfUp((held * costCents + valueCents) / (held + quantity));
  }
  // A gift doesn't tell what the next one will cost.
  return valueCents === 0 && costCents !== null ? costCents : roundHalfUp(valueCents / quantity);
}

/** Near the first variant that sells at the product's price, all cost the same. What was free has no say. */
function sharedCosts(variants: Sizes, averages: Averages, alone: Averages): Omit<Costs, 'since'> {
  const usual = variants.filter(({ priceCents }) => priceCents === null);
  const leading = (usual.length > 0 ? usual : variants).map(({ id }) => id);
  const givenUp = [...averages.keys()].filter((id) => variants.every((each) => each.id !== id));
  const forAll = averages.get(null) ?? [];
  const known = [...leading, null, ...givenUp].flatMap((id) => averages.get(id) ?? forAll);
  const productCents = known.find((cents) => cents > 0) ?? known[0] ?? null;
  const isNear = (cents: number) =>
    productCents !== null && Math.abs(cents - productCents) <= productCents * sharedWithin;
  const own = [...alone, ...averages].filter(([id, cents]) => id !== null && !isNear(cents));
  return { productCents, ownCents: new Map(own) };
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

/** Somebody's word on what goods cost: from then on it holds, whatever they had come at. */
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
