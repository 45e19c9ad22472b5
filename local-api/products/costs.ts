import { groupedBy, type ProductVariant, roundHalfUp, sumOf } from '@torvi/contracts';
import type { StoredProduct } from './products.ts';

/*
 * How the cost of a product is calculated from its arrivals and the costs that users enter:
 *
 * - Each variant has its own moving average of what its pieces cost.
 * - Variants whose average differs by at most 5 % from that of the first variant share the first one's cost.
 * - A cost that a user types for one variant is only for that variant, even if it is close to the shared cost.
 *   A cost typed for the product is for all variants that share their cost.
 * - A cost of 0 means unknown, so pieces that arrive free change no cost. But if paid pieces of the same variant
 *   arrive with them, the free ones lower the average.
 * - Sales from before the first known cost take that first cost.
 */

/** Pieces of a product that arrived, or a cost that a user typed. */
export interface Arrival {
  /** Null: the product has no variants, or the cost is for all variants that share their cost. */
  variantId: string | null;
  /** Stock before these pieces arrived. */
  held: number;
  quantity: number;
  unitCostCents: number;
  receivedAt: string;
  isTyped?: true;
  /** Purchase that the pieces came with. `itemId` is the id of its item. */
  purchaseId?: string | null;
  itemId?: string | null | undefined;
}

/**
 * Costs of a product at one time. `ownCents`: costs of the variants that differ from it, by variant id. `productCents`
 * null: unknown.
 */
interface KnownCosts {
  productCents: number | null;
  ownCents: ReadonlyMap<string | null, number>;
}

/** Costs of a product from the time `since` until the next change. */
export interface Costs extends KnownCosts {
  since: string;
}

type Sizes = readonly Pick<ProductVariant, 'id' | 'priceCents'>[];

export const costIn = ({ productCents, ownCents }: KnownCosts, variantId: string | null) =>
  ownCents.get(variantId) ?? productCents;

/**
 * Returns the unit cost at a given time, and since when it applies. If no cost was known then, returns the first one
 * that became known later.
 */
export function costAt(history: readonly Costs[], variantId: string | null, at: string) {
  const place = history.findLastIndex(({ since }) => since <= at);
  for (const costs of history.slice(Math.max(0, place))) {
    const unitCostCents = costIn(costs, variantId);
    if (unitCostCents !== null) return { unitCostCents, since: costs.since };
  }
  return undefined;
}

export const areNear = (cents: number, others: number) => Math.abs(cents - others) <= others * 0.05;

/** Returns the cost history of a product: its costs after each arrival, and after each cost that a user entered. */
export function costHistory({ variants }: { variants: Sizes }, all: readonly Arrival[]): Costs[] {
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
    // Saves the shared cost for the other variants, because it may come from the variant whose cost is typed now.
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
    // Variants without an average of their own follow the shared cost.
    const { productCents: sharedCents } = costs;
    if (known.has(null) && sharedCents !== null) known.set(null, { cents: sharedCents });
    return [{ since: pieces[0]?.receivedAt ?? '', ...costs }];
  });
}

/** Costs by variant id; null is the key of the shared cost. `isSaid`: a user typed the cost for this variant alone. */
type Known = Map<string | null, { cents: number; isSaid?: boolean }>;

/** Returns the key by which arrivals of the same moment are grouped, so that their average is rounded only once. */
const occasionOf = ({ receivedAt, isTyped }: Arrival) => `${receivedAt} ${isTyped}`;

/**
 * Returns the first costs of variants with their own price: what their first pieces cost, unless a cost for the whole
 * product came before.
 */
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

/**
 * Returns the shared cost, taken from the first variant that sells at the product's price, and the costs of the
 * variants that don't share it. These are costs that a user entered for a single variant, and averages that differ by
 * more than 5 %.
 */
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

/** Creates the log entry for pieces that are about to enter the stock. */
export function newArrival(
  { manageStock, stock }: StoredProduct,
  variant: ProductVariant | null,
  pieces: Omit<Arrival, 'variantId' | 'held'>,
): Arrival {
  // Without stock control, the recorded stock says nothing about how many pieces there are.
  const held = manageStock ? (variant ?? { stock }).stock : 0;
  return { ...pieces, variantId: variant?.id ?? null, held };
}

/** Creates the log entry for a cost that a user typed. `costCents` null: the user removed the cost. */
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
