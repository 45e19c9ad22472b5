import { cx } from '@torvi/ui';
import { OutboxIcon } from './OutboxIcon.tsx';
import { offlineStatusText, usePosOfflineStatus } from './offlineStatus.ts';

/**
 * Shows on wide screens that the device is offline, or that sales are waiting to be sent. A click opens the list of
 * these sales.
 */
export function OutboxStatusPill({ onOpen }: { onOpen: () => void }) {
  const { online, pending, refused, syncing, visible } = usePosOfflineStatus();
  if (!visible) return null;

  const { title } = offlineStatusText(online, pending.length, syncing, refused);
  return (
    <button
      type="button"
      onClick={onOpen}
      className={cx(
        'inline-flex h-11 shrink-0 items-center gap-2 rounded-full px-4 text-label font-semibold whitespace-nowrap transition-colors duration-fast',
        online ? 'bg-dark-2 text-on-dark hover:bg-dark-3' : 'bg-warning-soft text-warning',
      )}
    >
      <OutboxIcon online={online} syncing={syncing} />
      {title}
      {!online && pending.length > 0 && (
        <span className="-mr-1.5 min-w-6 rounded-full bg-warning px-1.5 text-center text-caption/6 text-dark tabular-nums">
          {pending.length}
          <span className="sr-only"> na fila</span>
        </span>
      )}
    </button>
  );
}
