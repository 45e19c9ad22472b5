import {
  type AnalysisInfo,
  addDays,
  type DayKey,
  type IntelligencePeriod,
  localDayKey,
  startOfDayInZone,
} from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import { hadSoldBefore, type SalesCondition, soldOrders } from '../reports/soldOrders.ts';
import type { Call, StoreCall } from '../server/call.ts';
import { Refusal } from '../server/refusal.ts';
import { currentStore } from '../stores/currentStore.ts';
import type { StoredStore } from '../stores/stores.ts';

interface Recalculation {
  /** Id of the store. */
  id: string;
  companyId: string;
  at: string;
}

const recalculations = new Collection<Recalculation>('recalculations');

const hourMs = 60 * 60_000;
/** Hour of the night, in the store's time zone, from which analyses include the day before. */
const calculatedAtHour = 4;
const restMs = 2 * 60_000;

interface AnalysisConditions {
  info: AnalysisInfo;
  lately: SalesCondition;
  /** Sales in the period of the same length directly before `lately`. Null: the store is too new to compare with it. */
  before: SalesCondition | null;
}

/**
 * Returns the conditions for the sales that an analysis covers. They include whole days up to yesterday and change
 * every night. After a requested recalculation, they also include today's sales up to that moment.
 */
export function analysisConditions(call: StoreCall, days: IntelligencePeriod): AnalysisConditions {
  const store = currentStore(call);
  const { id: companyId, timezone } = store;
  const { lastDay, until, ...info } = lastCalculation(call, store);
  const from = startOf(addDays(lastDay, 1 - days), timezone);
  const earlier = startOf(addDays(lastDay, 1 - 2 * days), timezone);
  // Leaves out sales of which all items were returned.
  const ofStore = { companyId, salesCount: 1 };
  return {
    info,
    lately: { ...ofStore, soldAt: { from, before: until } },
    before: hadSoldBefore(call.db, companyId, earlier)
      ? { ...ofStore, soldAt: { from: earlier, before: from } }
      : null,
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
  // New stores see the analysis of their first sales at once, without waiting for the night.
  const isNew = !firstSale || firstSale.soldAt >= midnight;
  const live = isNew ? new Date(now).toISOString() : asked && asked > night && asked;
  return live
    ? { generatedAt: live, source: 'live', lastDay: localDayKey(live, timezone), until: live }
    : { generatedAt: night, source: 'nightly', lastDay: addDays(nightDay, -1), until: midnight };
}

/** Makes the analyses include all sales up to now. Refuses if the last recalculation was less than 2 minutes ago. */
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
