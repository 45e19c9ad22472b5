import { useEffect, useEffectEvent, useState } from 'react';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { pageOwnerKey } from '#core/platform/pageOwner.ts';
import type { SaleHandover } from '../done/completedSale.ts';
import { findUnseenSale } from './chargingSales.ts';
import { useOutboxStore } from './useOutboxStore.ts';

/**
 * Opens the confirmation of a sale if the page that charged it was closed before showing it.
 *
 * Returns false while it isn't known yet whether there is such a sale. Until then, screens must stay hidden: a user who
 * sees an empty cart might charge the sale again.
 */
export function useUnseenReceipt(): boolean {
  const navigate = useNavigate();
  const [isTold, setTold] = useState(() =>
    useOutboxStore.getState().items.every(({ state }) => state !== 'charging'),
  );

  const tell = useEffectEvent(async () => {
    // When a browser restores several tabs, only the visible one should show the confirmation.
    if (document.hidden) return;
    const receipt = await findUnseenSale().catch(() => undefined);
    if (receipt) {
      const state: SaleHandover = { owner: pageOwnerKey(), receipt, isLate: true };
      await navigate(paths.saleDone('offline'), { replace: true, state });
    }
    setTold(true);
  });

  useEffect(() => {
    const look = () => void tell();
    look();
    document.addEventListener('visibilitychange', look);
    return () => document.removeEventListener('visibilitychange', look);
  }, []);

  return isTold;
}
