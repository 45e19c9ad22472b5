import type { Purchase } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useEffect, useMemo, useState } from 'react';
import { useLocation } from 'react-router';
import { useSteadyCallback } from '#core/browser/useSteadyCallback.ts';
import { usePageForm } from '#core/form/usePageForm.ts';
import { useToday } from '#core/session/useToday.ts';
import { withUpdatedInstallments } from '../payment/withUpdatedInstallments.ts';
import {
  computeDraftTotals,
  draftFingerprint,
  draftFromPrefill,
  emptyPurchaseDraft,
  type PurchaseDraft,
  type PurchasePrefill,
  purchaseContent,
  purchaseToDraft,
} from '../shared/purchaseDraft.ts';

/** Manages the form of a purchase: its values, their totals, and whether there are unsaved changes. */
export function usePurchaseDraft(purchase: Purchase | undefined) {
  const today = useToday();
  const handedOn: { prefill?: PurchasePrefill } | null = useLocation().state;
  const [start] = useState(() => {
    const saved = purchase ? purchaseToDraft(purchase) : emptyPurchaseDraft();
    return { saved, values: purchase ? saved : draftFromPrefill(handedOn?.prefill) };
  });
  const form = usePageForm<PurchaseDraft>(() => start.values, undefined, {
    saved: () => start.saved,
    isStored: purchase !== undefined,
    contentOf: purchaseContent,
  });
  const { values: draft, saved, get } = form;

  const change = useSteadyCallback((changes: Partial<PurchaseDraft>) =>
    form.set(withUpdatedInstallments({ ...get().values, ...changes }, today)),
  );

  // Memoized, because every keystroke needs these values, and a purchase may have 500 lines.
  const savedText = useMemo(() => draftFingerprint(saved), [saved]);
  const isDirty = useMemo(() => draftFingerprint(draft) !== savedText, [draft, savedText]);
  const { lines, freightCents, otherCostsCents, discountCents } = draft;
  const sums = useMemo(
    () => computeDraftTotals({ lines, freightCents, otherCostsCents, discountCents }),
    [lines, freightCents, otherCostsCents, discountCents],
  );

  /**
   * Updates the form with the latest version from the server. Values that the user has changed are kept, unless the
   * purchase can't be edited any more.
   */
  const follow = useSteadyCallback((fresh: Purchase) => {
    if (isDirty && !fresh.can.edit) {
      toast.info('Esta compra já foi concluída. Suas alterações não foram salvas.');
      form.restart(purchaseToDraft(fresh));
      return;
    }
    form.follow(purchaseToDraft(fresh));
    if (fresh.can.edit && get().values.planTerm) change({});
  });
  useEffect(() => {
    if (purchase) follow(purchase);
  }, [purchase, follow]);

  const { changes, restart } = form;
  return { draft, isDirty, ...sums, change, get, today, follow, changes, restart };
}

export type PurchaseForm = ReturnType<typeof usePurchaseDraft>;
