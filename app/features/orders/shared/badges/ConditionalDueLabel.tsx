/*
 * Shows by when lent goods must come back, or that no date was set. The date is formatted in the
 * company's timezone, not the device's.
 */
import { formatDate } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import CalendarBlank from '~icons/ph/calendar-blank';

interface ConditionalDueLabelProps {
  dueAt: string | null;
  now: number;
  className?: string | undefined;
}

export function ConditionalDueLabel({ dueAt, now, className }: ConditionalDueLabelProps) {
  const { timezone } = useMe().company;
  if (!dueAt) {
    return <span className={cx('text-caption text-ink-3', className)}>Sem prazo de devolução</span>;
  }

  // Compares instants, not days: a deadline of 15:00 is late one millisecond after 15:00, but not
  // at 15:00 itself.
  const isLate = Date.parse(dueAt) < now;
  return (
    <span
      className={cx(
        'k:inline-flex k:items-center k:gap-1 k:text-caption',
        isLate ? 'k:font-medium k:text-danger' : 'k:text-ink-2',
        className,
      )}
    >
      <CalendarBlank aria-hidden="true" className="size-3.5 shrink-0" />
      {isLate ? 'Atrasada · devolver em' : 'Devolver até'} {formatDate(dueAt, timezone)}
    </span>
  );
}
