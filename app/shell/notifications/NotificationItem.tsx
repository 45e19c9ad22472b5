/*
 * Renders one notification as a button, for both the popover and the full page. The type decides
 * the icon, its tone and the label, while the record gives the texts and the time. A click hands
 * the whole record back to the parent, which decides what opening means.
 */
import { formatDateTime, formatRelativeTime, type NotificationRecord } from '@torvi/contracts';
import { cx, IconTile } from '@torvi/ui';
import { useNow } from '#core/browser/useNow.ts';
import { useMaskAmounts } from '#core/money/useMaskAmounts.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { notificationLook } from './notificationKinds.ts';

interface NotificationItemProps {
  n: NotificationRecord;
  onOpen: (n: NotificationRecord) => void;
  /** Whether the item is smaller, for the popover. */
  compact?: boolean | undefined;
}

export function NotificationItem({ n, onOpen, compact = false }: NotificationItemProps) {
  // Times follow the time zone of the company, not that of the device.
  const { timezone } = useMe().company;
  const now = useNow();
  // Applied to the title and the body, since both are free text that may contain amounts.
  const shown = useMaskAmounts();
  const { label, tone, Icon } = notificationLook(n.type);
  // An unread item gets a bold title and a dot. The dot's space is kept for read items too, so the
  // texts stay aligned.
  const isUnread = !n.readAt;
  // A title such as "Estoque baixo: Café" already contains the label "Estoque baixo", so the label
  // isn't repeated below it. Case is ignored.
  const isNamed = n.title.toLowerCase().includes(label.toLowerCase());
  return (
    <button
      type="button"
      onClick={() => onOpen(n)}
      className="flex w-full items-start gap-3 px-4 py-3 text-left -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 active:bg-surface-3"
    >
      <IconTile tone={tone} className={compact ? 'size-9 rounded-md [&_svg]:size-5' : 'size-11'}>
        <Icon />
      </IconTile>
      <span className="min-w-0 grow text-pretty">
        <span className="flex items-baseline gap-2">
          <span className={cx('min-w-0 grow', isUnread && 'font-semibold')}>{shown(n.title)}</span>
          <time
            dateTime={n.createdAt}
            title={formatDateTime(n.createdAt, timezone)}
            className="shrink-0 text-caption text-ink-3"
          >
            {formatRelativeTime(n.createdAt, now, timezone)}
          </time>
        </span>
        {n.body && (
          <span className={cx('text-label text-ink-2', compact ? 'line-clamp-3' : 'line-clamp-4')}>
            {shown(n.body)}
          </span>
        )}
        {!compact && !isNamed && (
          <span className="mt-0.5 block text-caption text-ink-3">{label}</span>
        )}
      </span>
      <span className="flex h-5.5 w-2 shrink-0 items-center">
        {isUnread && (
          <span role="img" aria-label="Não lida" className="size-2 rounded-full bg-primary" />
        )}
      </span>
    </button>
  );
}
