import { useQueryClient } from '@tanstack/react-query';
import { toast } from '@torvi/ui';
import { useEffect, useEffectEvent, useRef } from 'react';
import { refreshAreas } from '#core/query/refreshAreas.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { syncOutbox } from './syncOutbox.ts';

const intervalMs = 60_000;

/** Sends waiting sales in the background: at once, when the connection returns, and every minute. */
export function useOutboxSync() {
  const companyId = useAuth().me?.company?.id;
  const cache = useQueryClient();
  const refusalsTold = useRef(0);

  const sync = useEffectEvent(async (storeId: string) => {
    const { sent, failed } = await syncOutbox(storeId);
    if (sent > 0) {
      toast.success(`${sent} venda(s) feita(s) sem internet foram sincronizadas.`);
      refreshAreas(cache, 'orders', 'dashboard', 'products');
    }
    // Refused sales are tried again every minute. Saying so every minute would only be in the way.
    if (failed > 0 && failed !== refusalsTold.current) {
      toast.error(
        `${failed} venda(s) offline não puderam ser sincronizadas. Veja em Vender › Pendentes.`,
      );
    }
    refusalsTold.current = failed;
  });

  useEffect(() => {
    if (!companyId) return;
    const run = () => void sync(companyId);
    run();
    window.addEventListener('online', run);
    const timer = setInterval(run, intervalMs);
    return () => {
      window.removeEventListener('online', run);
      clearInterval(timer);
    };
  }, [companyId]);
}
