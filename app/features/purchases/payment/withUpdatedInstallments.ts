import type { DayKey } from '@torvi/contracts';
import { installmentsFromPreset } from '../shared/installments.ts';
import { computeDraftTotals, type PurchaseDraft } from '../shared/purchaseDraft.ts';

/**
 * While a draft follows payment terms, its installments go with its total and the day of its invoice. There are
 * none as long as there is nothing to pay.
 */
export function withUpdatedInstallments(draft: PurchaseDraft, today: DayKey): PurchaseDraft {
  const { planTerm, installments: before } = draft;
  if (!planTerm) return draft;
  const { totalCents } = computeDraftTotals(draft).totals;
  const due =
    totalCents > 0 ? installmentsFromPreset(planTerm, totalCents, draft.issueDate || today) : [];
  // A row stays the same row while its amount changes.
  const installments = due.map((each, at) => ({ ...each, key: before[at]?.key ?? each.key }));
  return { ...draft, installments };
}
