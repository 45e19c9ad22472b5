import { countLabel } from '@torvi/contracts';
import { useOnlineStatus } from '@torvi/ui';
import { useOutboxStore, useWaitingSales } from './useOutboxStore.ts';

/**
 * Returns whether the device is offline and which sales are waiting to be sent. `visible` is true if there is anything
 * to show.
 */
export function usePosOfflineStatus() {
  const online = useOnlineStatus();
  const syncing = useOutboxStore((outbox) => outbox.syncing);
  const pending = useWaitingSales();
  const refused = pending.filter(({ lastError }) => lastError).length;
  return { online, pending, refused, syncing, visible: !online || pending.length > 0 };
}

export function offlineStatusText(
  online: boolean,
  pending: number,
  syncing: boolean,
  refused: number,
): { title: string; detail?: string | undefined } {
  const inQueue = countLabel(pending, 'venda na fila', 'vendas na fila');
  if (!online) {
    return {
      title: 'Sem internet',
      detail: pending > 0 ? inQueue : 'as vendas são enviadas depois',
    };
  }
  if (syncing) return { title: 'Enviando vendas', detail: pending > 0 ? inQueue : undefined };
  if (refused > 0) {
    return {
      title: countLabel(refused, 'venda não pôde ser enviada', 'vendas não puderam ser enviadas'),
    };
  }
  return { title: countLabel(pending, 'venda aguardando envio', 'vendas aguardando envio') };
}
