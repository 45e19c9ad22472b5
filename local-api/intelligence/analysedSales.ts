import {
  type AnalysisInfo,
  addDays,
  type DayKey,
  type IntelligencePeriod,
  localDayKey,
  startOfDayInZone,
} from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import { type SalesCondition, soldOrders } from '../reports/soldOrders.ts';
import type { Call, StoreCall } from '../server/call.ts';
import { Refusal } from '../server/refusal.ts';
import { currentStore } from '../stores/currentStore.ts';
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

interface AnalysedSales {
  info: AnalysisInfo;
  lately: SalesCondition;
  /** In as many days before. */
  before: SalesCondition;
}

/**
 * The sales that an analysis stands on. It looks at whole days up to yesterday, and stays as it is until the
 * next night, or until somebody asks for the sales of the moment.
 */
export function analysedSales(call: StoreCall, days: IntelligencePeriod): AnalysedSales {
  const store = currentStore(call);
  const { id: companyId, timezone } = store;
  const { lastDay, until, ...info } = lastCalculation(call, store);
  const from = startOf(addDays(lastDay, 1 - days), timezone);
  const earlier = startOf(addDays(lastDay, 1 - 2 * days), timezone);
  // Without those of which everything came back.
  const ofStore = { companyId, salesCount: 1 };
  return {
    info,
    lately: { ...ofStore, soldAt: { from, before: until } },
    before: { ...ofStore, soldAt: { from: earlier, before: from } },
  };
}

const startOf = (day: DayKey, timezone: string) =>
  new Date(startOfDayInZone(day, timezone)).toISOString();

function lastCalculation(
  { db }: StoreCall,
  { id: companyId, timezone }: StoredStore,
): AnalysisInfo & { lastDay: DayKey; until: string } {
  const now = Date.now();
  const hoursIntoDay = calculatedAtHour * hourMs;
  const nightDay = localDayKey(now - hoursIntoDay, timezone);
  const midnight = startOf(nightDay, timezone);
  const night = new Date(Date.parse(midnight) + hoursIntoDay).toISOString();
  const asked = recalculations.get(db, companyId)?.at;
  const firstSale = soldOrders.first(db, { companyId }, { order: 'soldAt' });
  // What its first sales tell, a shop need not wait a night for.
  const isNew = !firstSale || firstSale.soldAt >= midnight;
  const live = isNew ? new Date(now).toISOString() : asked && asked > night && asked;
  return live
    ? { generatedAt: live, source: 'live', lastDay: localDayKey(live, timezone), until: live }
    : { generatedAt: night, source: 'nightly', lastDay: addDays(nightDay, -1), until: midnight };
}

/** From now on the sales of this moment count too. */
export function requestRecalculation({ db, storeId }: Call) {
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
