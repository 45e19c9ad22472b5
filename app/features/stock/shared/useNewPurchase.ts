import { countLabel } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import type { PrefillLine, PurchasePrefill } from '#features/purchases/shared/purchaseDraft.ts';

/** Leads from `count` things that were picked to a purchase of those that are still needed: others buy too. */
export function useNewPurchase(count: number, readLines: () => Promise<PrefillLine[]>) {
  const navigate = useNavigate();
  const [isReading, setReading] = useState(false);
  async function compose() {
    setReading(true);
    const lines = await readLines();
    setReading(false);
    const ordered = count - lines.length;
    if (ordered > 0) {
      toast(`${countLabel(ordered, 'item já não precisa', 'itens já não precisam')} de compra.`);
    }
    const prefill: PurchasePrefill = { lines };
    if (lines.length > 0) void navigate(paths.newPurchase, { state: { prefill } });
  }
  return { compose, isReading };
}
