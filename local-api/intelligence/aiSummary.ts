/*
 * Keeps one summary of recommendations per store and shows each user the part that her rights
 * allow. `generateSummary` checks the service, the rate limit and the number of sales, in this
 * order, before `keepSummary` stores a result. It then answers through `latestSummary`, so new and
 * older summaries pass the same filter.
 */
import type { AiSummary } from '@torvi/contracts';
import { aiIsDown } from '../ai/endpoints.ts';
import { Collection } from '../database/collection.ts';
import type { Call, StoreCall } from '../server/call.ts';
import { Refusal, refuse } from '../server/refusal.ts';
import { type Findings, findingDays, findingsOf } from './findings.ts';
import { type KeptRecommendation, recommendationsFrom } from './recommendations.ts';

interface StoredSummary {
  /** Id of the store. */
  id: string;
  companyId: string;
  generatedAt: string;
  periodDays: number;
  /**
   * Stored for all users of the store, including texts with costs, so they mustn't be returned
   * without the filter in `latestSummary`.
   */
  recommendations: KeptRecommendation[];
  /** Times at which summaries were requested lately, for the rate limit. */
  askedAt: string[];
}

const summaries = new Collection<StoredSummary>('ai_summaries');

/**
 * Applied after the filter by rights, so hidden recommendations don't use up places.
 */
const mostShown = 5;
const leastSales = 5;
/** Rate limit: a store can request `times` summaries within `ms` milliseconds. */
const patience = { times: 3, ms: 10 * 60_000 };

/** Returns the store's latest summary, without anything that the user may not see. */
export function latestSummary(call: Call): AiSummary {
  const { db, storeId, services } = call;
  const kept = summaries.get(db, storeId);
  const seesCosts = call.can('products.view_cost');
  return {
    available: services.ai,
    message: services.ai ? null : aiIsDown,
    summary: kept
      ? {
          generatedAt: kept.generatedAt,
          periodDays: kept.periodDays,
          recommendations: kept.recommendations
            .filter(({ right }) => !right || call.can(right))
            .slice(0, mostShown)
            .map(({ right, whyWithCosts, why, ...told }) => ({
              ...told,
              why: (seesCosts && whyWithCosts) || why,
            })),
        }
      : null,
  };
}

/** Creates a new summary from the store's sales and stock. It uses no customer data. */
export function generateSummary(call: Call): AiSummary {
  const { db, storeId, services } = call;
  if (!services.ai) throw refuse.unavailable(aiIsDown);

  const now = new Date();
  const since = new Date(now.getTime() - patience.ms).toISOString();
  // ISO times in UTC sort as text. With requests at 12:01, 12:04 and 12:08, one at 12:09 is
  // refused, but at 12:12 the first has expired and two remain.
  const lately = (summaries.get(db, storeId)?.askedAt ?? []).filter((at) => at > since);
  if (lately.length >= patience.times) {
    throw new Refusal(
      429,
      'RATE_LIMITED',
      'Você já pediu várias análises agora há pouco. Tente de novo em alguns minutos.',
    );
  }
  const findings = findingsOf(call);
  // Throws before anything is stored, so the previous summary stays and the attempt doesn't count
  // towards the limit. Exactly 5 sales are enough.
  if (findings.salesCount < leastSales) {
    const needed = `A IA precisa de pelo menos ${leastSales} vendas nos últimos ${findingDays} dias.`;
    const hint = ' As de hoje entram amanhã. Para incluí-las agora, toque em “Recalcular”.';
    throw refuse.unprocessable(findings.source === 'live' ? needed : needed + hint);
  }
  const generatedAt = now.toISOString();
  keepSummary(call, findings, { generatedAt, askedAt: [...lately, generatedAt] });
  return latestSummary(call);
}

/**
 * Doesn't read the earlier record, so `askedAt` must already contain the recent requests that
 * still count.
 */
export function keepSummary(
  call: StoreCall,
  findings: Findings,
  times: Pick<StoredSummary, 'generatedAt' | 'askedAt'>,
) {
  summaries.put(call.db, {
    id: call.storeId,
    companyId: call.storeId,
    periodDays: findingDays,
    recommendations: recommendationsFrom(call, findings),
    ...times,
  });
}
