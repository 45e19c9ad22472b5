import type { OrderListItem } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import Note from '~icons/ph/note';

interface NoteLineProps {
  order: OrderListItem;
  className?: string;
}

/** Shows the notes of an order, for example the day on which the customer will pick it up. */
export const NoteLine = ({ order: { notes }, className }: NoteLineProps) =>
  notes && (
    <span className={cx('flex items-center gap-1.5 k:text-label', className)}>
      <Note aria-hidden="true" className="mx-0.5 size-4 shrink-0 text-ink-3" />
      <span className="cut">{notes}</span>
    </span>
  );
