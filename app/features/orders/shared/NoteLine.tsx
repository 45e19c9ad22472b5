import type { OrderListItem } from '@torvi/contracts';
import Note from '~icons/ph/note';

/** What was noted for an order, such as the day on which it is fetched. */
export const NoteLine = ({ order: { notes } }: { order: OrderListItem }) =>
  notes && (
    <span className="flex items-center gap-1.5 text-label text-ink">
      <Note aria-hidden="true" className="mx-0.5 size-4 shrink-0 text-ink-3" />
      <span className="cut">{notes}</span>
    </span>
  );
