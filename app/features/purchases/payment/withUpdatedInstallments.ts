import type { DayKey } from '@torvi/contracts';
import { installmentsFromPreset } from '../shared/installments.ts';
import { computeDraftTotals, type PurchaseDraft } from '../shared/purchaseDraft.ts';

/**
 * Updates the installments of a draft that follows payment terms, after a change of its total or invoice date. If the
 * total is 0, there are no installments.
 */
export function withUpdatedInstallments(draft: PurchaseDraft, today: DayKey): PurchaseDraft {
  const { planTerm, installments: before } = draft;
  if (!planTerm) return draft;
  const { totalCents } = computeDraftTotals(draft).totals;
  const due =
    totalCents > 0 ? installmentsFromPreset(planTerm, totalCents, draft.issueDate || today) : [];
  // The keys stay the same, so that React keeps the rows when only their amounts change.
  const installments = due.map((each, at) => ({ ...each, key: before[at]?.key ?? each.key }));
  return { ...draft, installments };
}
