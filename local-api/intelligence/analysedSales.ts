import {
  type AnalysisInfo,
  addDays,
  type DayKey,
  type IntelligencePeriod,
  localDayKey,
  startOfDayInZone,
} from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import { type SoldOrder, soldIn, soldOrders } from '../reports/soldOrders.ts';
import type { Call } from '../server/call.ts';
import { Refusal } from '../server/refusal.ts';
import { openStore } from '../stores/openStore.ts';
import type { StoredStore } from '../stores/stores.ts';

interface Recalculation {
  /** The store's own. */
  id: string;
  companyId: string;
  at: string;
}

const recalculations = new Collection<Recalculation>('recalculations');

const hourMs = 60 * 60_000;
/** By the shop's clock: each night the analyses move on by a day. */
const calculatedAtHour = 4;
const restMs = 2 * 60_000;

export interface AnalysedSales {
  info: AnalysisInfo;
  sales: SoldOrder[];
  /** Reads those of as many days before. */
  earlier: () => SoldOrder[];
}

/**
 * The sales that an analysis stands on. It looks at whole days up to yesterday, and stays as it is until the
 * next night, or until somebody asks for the sales of the moment.
 */
export function analysedSales(call: Call, days: IntelligencePeriod): AnalysedSales {
  const { db } = call;
  const store = openStore(call);
  const { id: companyId, timezone } = store;
  const { lastDay, ...info } = lastCalculation(call, store);
  const from = addDays(lastDay, 1 - days);
  const sold = (span: { from: DayKey; to: DayKey }) => soldIn(db, { companyId, timezone }, span);
  return {
    info,
    sales: sold({ from, to: lastDay }).filter(({ soldAt }) => soldAt <= info.generatedAt),
    earlier: () => sold({ from: addDays(from, -days), to: addDays(from, -1) }),
  };
}

function lastCalculation(
  { db }: Call,
  { id, timezone }: StoredStore,
): AnalysisInfo & { lastDay: DayKey } {
  const now = Date.now();
  const hoursIntoDay = calculatedAtHour * hourMs;
  const nightDay = localDayKey(now - hoursIntoDay, timezone);
  const midnight = startOfDayInZone(nightDay, timezone);
  const night = new Date(midnight + hoursIntoDay).toISOString();
  const asked = recalculations.get(db, id)?.at;
  const lookedBackOn = { companyId: id, soldAt: { before: new Date(midnight).toISOString() } };
  // What its first sales tell, a shop need not wait a night for.
  const isNew = !soldOrders.first(db, lookedBackOn, { order: 'soldAt' });
  const live = isNew ? new Date(now).toISOString() : asked && asked > night && asked;
  return live
    ? { generatedAt: live, source: 'live', lastDay: localDayKey(live, timezone) }
    : { generatedAt: night, source: 'nightly', lastDay: addDays(nightDay, -1) };
}

/** From now on the sales of this moment count too. */
export function recalculate({ db, storeId }: Call) {
  const last = recalculations.get(db, storeId)?.at;
  const waitMs = last ? Date.parse(last) + restMs - Date.now() : 0;
  if (waitMs > 0) {
    const wait = `${Math.ceil(waitMs / 1000)} s`;
    throw new Refusal(
      429,
      'RATE_LIMITED',
      `Os números acabaram de ser recalculados. Tente de novo em ${wait}.`,
    );
  }
  recalculations.put(db, { id: storeId, companyId: storeId, at: new Date().toISOString() });
}
