import { groupedBy, type ProductVariant, roundHalfUp, sumOf } from '@torvi/contracts';
import type { StoredProduct } from './products.ts';

/*
 * What goods cost follows from what came of them, and from what somebody said they cost. Each size that came has a
 * moving average of its own; those within 5 % of the first one cost the same as it does. What did not come keeps its
 * cost. A word on one size is for that size alone, and stays however near it is to the others; a word on the product
 * reaches all that share its cost. A cost of 0 is none: what came for free and what nobody priced look the same. But
 * free pieces that come beside paid ones make each of them cheaper. Before anybody knew a cost, goods cost what was
 * known first.
 */

/** Pieces that came of some goods, or somebody's word on what they cost. */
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

/** What a product costs at a time, and those of its variants that cost something else. */
interface KnownCosts {
  productCents: number | null;
  ownCents: ReadonlyMap<string | null, number>;
}

/** What a product costs from a moment on. */
export interface Costs extends KnownCosts {
  since: string;
}

type Sizes = readonly Pick<ProductVariant, 'id' | 'priceCents'>[];

export const costIn = ({ productCents, ownCents }: KnownCosts, variantId: string | null) =>
  ownCents.get(variantId) ?? productCents;

/** What goods cost at a moment, and since when. */
export function costAt(history: readonly Costs[], variantId: string | null, at: string) {
  const place = history.findLastIndex(({ since }) => since <= at);
  for (const costs of history.slice(Math.max(0, place))) {
    const unitCostCents = costIn(costs, variantId);
    if (unitCostCents !== null) return { unitCostCents, since: costs.since };
  }
  return undefined;
}

export const areNear = (cents: number, others: number) => Math.abs(cents - others) <= others * 0.05;

/** What a product cost after each arrival. */
export function costsThrough({ variants }: { variants: Sizes }, all: readonly Arrival[]): Costs[] {
  const known = firstCosts(variants, all);
  const present = new Set<string>();
  let costs = sharedCosts(variants, known);
  return [...groupedBy(all, occasionOf).values()].flatMap((pieces) => {
    const goods = [...groupedBy(pieces, ({ variantId }) => variantId)];
    for (const [id] of goods) if (id !== null) present.add(id);
    const isTyped = pieces[0]?.isTyped === true;
    const told = goods.filter(([, came]) => isTyped || came.some((each) => each.unitCostCents > 0));
    if (told.length === 0) return [];

    const { productCents, ownCents } = costs;
    // The others may have had their cost from the size that somebody speaks of.
    if (isTyped && productCents !== null) known.set(null, { cents: productCents });
    for (const id of isTyped ? [] : present) {
      const cents = costIn(costs, id);
      if (cents !== null && !known.has(id)) known.set(id, { cents });
    }
    for (const [id, came] of told) {
      const cents = averaged(known.get(id)?.cents ?? productCents, came);
      const isOwn = id !== null && (isTyped || (known.get(id)?.isSaid && ownCents.has(id)));
      const isMeant = (each: string | null) =>
        each === id || (isTyped && id === null && !ownCents.has(each));
      for (const each of known.keys()) if (isMeant(each)) known.delete(each);
      if (cents !== null) known.set(id, { cents, isSaid: isOwn === true });
    }
    costs = sharedCosts(variants, known);
    // A size that joins the others begins at their cost.
    const { productCents: sharedCents } = costs;
    if (known.has(null) && sharedCents !== null) known.set(null, { cents: sharedCents });
    return [{ since: pieces[0]?.receivedAt ?? '', ...costs }];
  });
}

/** What each variant costs, and whether somebody said so. */
type Known = Map<string | null, { cents: number; isSaid?: boolean }>;

/** What comes at once is rounded together, and what somebody says at once holds together. */
const occasionOf = ({ receivedAt, isTyped }: Arrival) => `${receivedAt} ${isTyped}`;

/** A size with a price of its own had cost what it first came at, unless somebody had said what all cost. */
function firstCosts(variants: Sizes, all: readonly Arrival[]): Known {
  const costs: Known = new Map();
  const priced = all.filter(({ unitCostCents }) => unitCostCents > 0);
  for (const { id, priceCents } of variants) {
    const first = priced.find(({ variantId }) => variantId === null || variantId === id);
    if (priceCents === null || first?.variantId !== id || first.isTyped) continue;
    costs.set(id, { cents: first.unitCostCents });
  }
  return costs;
}

function averaged(costCents: number | null, pieces: readonly Arrival[]): number | null {
  const [first] = pieces;
  const last = pieces.at(-1);
  if (last?.isTyped) return last.unitCostCents || null;
  const held = costCents === null ? 0 : Math.max(0, first?.held ?? 0);
  const quantity = sumOf(pieces, (each) => each.quantity);
  const valueCents = sumOf(pieces, (each) => each.quantity * each.unitCostCents);
  return roundHalfUp((held * (costCents ?? 0) + valueCents) / (held + quantity));
}

/** Near the first variant that sells at the product's price, all that came with purchases cost the same. */
function sharedCosts(variants: Sizes, all: Known): KnownCosts {
  const usual = variants.filter(({ priceCents }) => priceCents === null);
  const leading = (usual.length > 0 ? usual : variants).map(({ id }) => id);
  const averages = new Map([...all].filter(([, { isSaid }]) => !isSaid));
  const givenUp = [...averages.keys()].filter((id) => variants.every((each) => each.id !== id));
  const forAll = averages.get(null) ?? [];
  const followed = leading.filter((id) => !all.get(id)?.isSaid);
  const [first] = [...followed, null, ...givenUp].flatMap((id) => averages.get(id) ?? forAll);
  const productCents = first?.cents ?? null;
  const own = [...all].filter(([id, { cents, isSaid }]) =>
    isSaid ? cents !== productCents : id !== null && !areNear(cents, productCents ?? 0),
  );
  return { productCents, ownCents: new Map(own.map(([id, { cents }]) => [id, cents])) };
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

/** Somebody's word on what goods cost, or that nobody knows. */
export const typedCost = (
  variantId: string | null,
  costCents: number | null,
  receivedAt: string,
): Arrival => ({
  variantId,
  held: 0,
  quantity: 0,
  unitCostCents: costCents ?? 0,
  receivedAt,
  isTyped: true,
});
