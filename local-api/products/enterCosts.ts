import { localDayKey } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { stores } from '../stores/stores.ts';
import { changeArrivals } from './arrivals.ts';
import { type Arrival, typedCost } from './costs.ts';
import type { SentProduct } from './productChecks.ts';
import { products, type StoredProduct } from './products.ts';

/**
 * Logs the costs that a user changed in a product's form. `before`: the product before it was saved, since saving may
 * have added or removed variants.
 */
export function enterCosts(
  db: Db,
  before: StoredProduct,
  { costCents = before.costCents, variants }: SentProduct,
) {
  const now = new Date().toISOString();
  const typed: Arrival[] = [];
  const lostGrid = before.variants.length > 0 && variants?.length === 0;
  if (lostGrid || isOther(before.costCents, costCents)) typed.push(typedCost(null, costCents, now));
  const saved = products.get(db, before.id)?.variants ?? [];
  for (const [place, sent] of (variants ?? []).entries()) {
    const id = saved[place]?.id ?? null;
    const known = before.variants.find((each) => each.id === id)?.costCents ?? null;
    if (isOther(known, sent.costCents)) typed.push(typedCost(id, sent.costCents ?? null, now));
  }
  if (typed.length === 0 && !variants) return;
  const { timezone } = stores.get(db, before.companyId) ?? {};
  const dayOf = (at: string) => localDayKey(at, timezone);
  changeArrivals(db, [before.id], (all) =>
    typed.reduce((told, each) => withTyped(told, each, dayOf), all),
  );
}

const isOther = (known: number | null, sent: number | null | undefined) =>
  sent !== undefined && (sent || null) !== known;

/**
 * Adds a cost that the user has entered to the cost log. If the latest cost was also entered by hand on the same day,
 * the new cost replaces it, also for the sales since then.
 */
function withTyped(
  all: readonly Arrival[],
  typed: Arrival,
  dayOf: (at: string) => string,
): readonly Arrival[] {
  const last = all.findLast(({ isTyped, quantity }) => isTyped || quantity > 0);
  const isCorrected =
    last && !last.purchaseId && dayOf(last.receivedAt) === dayOf(typed.receivedAt);
  if (!isCorrected) return [...all, typed];
  const { receivedAt } = last;
  const isThen = (each: Arrival) => each.isTyped && each.receivedAt === receivedAt;
  const others = all.filter((each) => !isThen(each) || each.variantId !== typed.variantId);
  // The cost of the whole product comes before those of single variants, or it would overwrite them.
  const place = typed.variantId === null ? others.findIndex(isThen) : -1;
  return others.toSpliced(place < 0 ? others.length : place, 0, { ...typed, receivedAt });
}
