import { useQueryClient } from '@tanstack/react-query';
import { countLabel } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { changedBy, refreshAfterWrite } from '#core/query/changedBy.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { isWaiting, useOutboxStore, useWaitingSales } from './useOutboxStore.ts';

const intervalMs = 60_000;

/**
 * Sends waiting sales in the background: as soon as there is one, whenever another screen opens, when the connection
 * returns, and every minute.
 */
export function useOutboxSync() {
  const { pathname } = useLocation();
  const cache = useQueryClient();
  const navigate = useNavigate();
  const canSell = usePermission('sales.create');
  const refusalsTold = useRef(0);
  const waitingCount = useWaitingSales().length;

  const sync = useEffectEvent(async () => {
    // Loading fails in browsers without a database. The error is ignored, because these browsers have no saved sales.
    const waiting = await useOutboxStore
      .getState()
      .load()
      .catch(() => []);
    if (!waiting.some(isWaiting) || !navigator.onLine) return;
    // Imported only when needed, because most of the time there is nothing to send.
    const { syncOutbox, showSentToast } = await import('./syncOutbox.ts');
    const outcome = await syncOutbox();
    const { sent, failed, owed } = outcome;
    const { pathname } = window.location;
    if (sent > 0) {
      // The offline confirmation page already shows that its sale was sent, but not what the customer owes.
      if (pathname !== paths.saleDone('offline') || owed.size > 0) {
        const news = countLabel(
          sent,
          'venda feita sem internet foi enviada',
          'vendas feitas sem internet foram enviadas',
        );
        showSentToast(`${news}.`, outcome);
      }
      refreshAfterWrite(cache, changedBy.sale);
    }
    // Refused sales are sent again every minute, but an error is shown only when their number changes. The selling
    // screens need no toast, since they show refused sales in the header.
    if (failed > 0 && failed !== refusalsTold.current && !pathname.startsWith(paths.sell)) {
      toast.error(
        `${countLabel(failed, 'venda feita sem internet não pôde ser enviada', 'vendas feitas sem internet não puderam ser enviadas')}.`,
        {
          description: useOutboxStore
            .getState()
            .items.find((sale) => isWaiting(sale) && sale.lastError)?.lastError,
          action: canSell
            ? {
                label: 'Ver',
                onClick: () => void navigate(paths.sell, { state: { sheet: 'outbox' } }),
              }
            : undefined,
        },
      );
    }
    refusalsTold.current = failed;
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: a server that is back is noticed at the next screen
  useEffect(() => {
    void sync();
  }, [pathname, waitingCount]);

  useEffect(() => {
    const run = () => void sync();
    window.addEventListener('online', run);
    const timer = setInterval(run, intervalMs);
    return () => {
      window.removeEventListener('online', run);
      clearInterval(timer);
    };
  }, []);
}
