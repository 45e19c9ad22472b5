import { useEffect, useEffectEvent, useState } from 'react';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { findUnseenSale } from './chargingSales.ts';
import { useOutboxStore } from './useOutboxStore.ts';

/**
 * Confirms a sale whose page was closed, or lost its power, before it could. Tells when screens may be shown: nobody
 * must meet an empty counter first, and charge the sale again.
 */
export function useUnseenReceipt(): boolean {
  const navigate = useNavigate();
  const [isTold, setTold] = useState(() =>
    useOutboxStore.getState().items.every(({ state }) => state !== 'charging'),
  );

  const tell = useEffectEvent(async () => {
    // A browser that starts anew opens all its tabs, of which one is seen.
    if (document.hidden) return;
    const receipt = await findUnseenSale().catch(() => undefined);
    if (receipt) {
      const state = { receipt, isLate: true };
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
