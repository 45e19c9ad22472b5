import type { Db } from '../database/database.ts';
import { arrivals, changeArrivals } from './arrivals.ts';
import { type Arrival, typedCost } from './costs.ts';
import type { SentProduct } from './demands.ts';
import { products, type StoredProduct } from './products.ts';

const dayMs = 24 * 60 * 60_000;

/** Costs that somebody typed on a saved product, whose variants may have come and gone with them. */
export function typeCosts(
  db: Db,
  before: StoredProduct,
  { costCents, variants }: Pick<SentProduct, 'costCents' | 'variants'>,
) {
  const now = new Date().toISOString();
  const sharedCents = costCents === undefined ? before.costCents : costCents;
  const typed: Arrival[] = [];
  const lostGrid = before.variants.length > 0 && variants?.length === 0;
  if (lostGrid || isOther(before.costCents, costCents)) {
    typed.push(typedCost(null, sharedCents, now));
  }
  const saved = variants ? (products.get(db, before.id)?.variants ?? []) : [];
  for (const [place, { id }] of saved.entries()) {
    const known = before.variants.find((each) => each.id === id);
    const sent = variants?.[place]?.costCents;
    // What joins the others begins at their cost.
    const joins = !known && before.variants.length > 0;
    if (joins || isOther(known?.costCents ?? null, sent)) {
      typed.push(typedCost(id, sent ?? sharedCents, now));
    }
  }
  if (typed.length === 0 && (!variants || !arrivals.get(db, before.id))) return;
  changeArrivals(db, [before.id], (all) => typed.reduce(withTyped, all));
}

/** Forms have no way to say 0: an empty cost leaves it. */
const isOther = (known: number | null, sent: number | null | undefined) =>
  sent !== undefined && sent !== known && !(sent === null && known === 0);

/** Who types again on the same day corrects what she typed, so that nothing was ever sold at it. */
function withTyped(all: readonly Arrival[], typed: Arrival): readonly Arrival[] {
  const dayBefore = new Date(Date.parse(typed.receivedAt) - dayMs).toISOString();
  const latestCame = all.findLastIndex((each) => !each.isTyped);
  const place = all.findIndex(
    ({ variantId, receivedAt }, index) =>
      index > latestCame && variantId === typed.variantId && receivedAt > dayBefore,
  );
  const wrong = all[place];
  return wrong ? all.with(place, { ...typed, receivedAt: wrong.receivedAt }) : [...all, typed];
}
