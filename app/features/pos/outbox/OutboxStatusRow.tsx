import { cx } from '@torvi/ui';
import CaretRight from '~icons/ph/caret-right-bold';
import { OutboxIcon } from './OutboxIcon.tsx';
import { offlineStatusText, usePosOfflineStatus } from './offlineStatus.ts';

/** Shows the same status as `OutboxStatusPill`, but as a row below the header of narrow screens. */
export function OutboxStatusRow({ onOpen }: { onOpen: () => void }) {
  const { online, pending, refused, syncing, visible } = usePosOfflineStatus();
  if (!visible) return null;

  const { title, detail } = offlineStatusText(online, pending.length, syncing, refused);
  return (
    <button
      type="button"
      onClick={onOpen}
      className={cx(
        'flex min-h-11 w-full items-center gap-2 px-3 text-left text-label -outline-offset-2',
        online ? 'bg-info-soft text-info' : 'bg-warning-soft text-warning',
      )}
    >
      <OutboxIcon online={online} syncing={syncing} />
      <span className="cut grow">
        <b className="font-semibold">{title}</b>
        {detail && ` · ${detail}`}
      </span>
      {pending.length > 0 && <CaretRight aria-hidden="true" className="size-4 shrink-0" />}
    </button>
  );
}
