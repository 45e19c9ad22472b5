import type { StoreCall } from '../server/call.ts';
import { type Findings, findingsOf } from './findings.ts';

const slowMs = 200;
const keptMs = 60_000;

/** Findings that took long to calculate, by store. Each is removed after a minute. */
const kept = new Map<string, Findings>();

/**
 * Returns a store's findings. In a store with many sales they may be up to a minute old, because every open home page
 * requests them after each sale. Then `mayBeOutdated` is true.
 */
export function recentFindings(call: StoreCall): { findings: Findings; mayBeOutdated: boolean } {
  const { storeId } = call;
  const known = kept.get(storeId);
  if (known) return { findings: known, mayBeOutdated: true };

  const start = performance.now();
  const findings = findingsOf(call);
  if (performance.now() - start > slowMs) {
    kept.set(storeId, findings);
    const remove = () => kept.get(storeId) === findings && kept.delete(storeId);
    setTimeout(remove, keptMs).unref();
  }
  return { findings, mayBeOutdated: false };
}

/** Makes the next request calculate the findings anew. */
export function forgetFindings({ storeId }: StoreCall) {
  kept.delete(storeId);
}
