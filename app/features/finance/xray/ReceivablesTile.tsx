/*
 * Sums up unpaid income in a single tile that links to the matching list of entries. The caption
 * gives priority to what is overdue, and falls back to the number of open entries when nothing is.
 */
import { countLabel, formatDayMonth, type OpenReceivables } from '@torvi/contracts';
import { cardClasses, cx, IconTile } from '@torvi/ui';
import { Link } from 'react-router';
import { useMoney } from '#core/money/useMoney.ts';
import HandCoins from '~icons/ph/hand-coins-fill';
import { Amount } from '../shared/Amount.tsx';
import { entriesLink } from '../shared/links.ts';

/** Shows the total of income entries that haven't been received yet. */
export function ReceivablesTile({ receivables }: { receivables: OpenReceivables }) {
  const money = useMoney();
  const { count, amountCents, overdueCount, overdueCents, oldestOverdueDate } = receivables;
  // With nothing open, the tile is left out instead of showing a zero. This comes after the
  // `useMoney` call, so the hook order stays the same.
  if (count === 0) return null;
  // Decided by the count and not by the amount; it switches both the caption's text and its
  // colour.
  const isLate = overdueCount > 0;
  // Stays null when there is no date. The caption therefore needs its `?? ''`, as the template
  // would otherwise print the word "null".
  const since = oldestOverdueDate && ` desde ${formatDayMonth(oldestOverdueDate)}`;
  // The large figure is the whole open amount, even when the caption names just the overdue part
  // of it. The link's filter asks for open income, so it covers both.
  return (
    <Link
      to={entriesLink({ type: 'income', situation: 'abertas' })}
      className={cx(
        cardClasses({ interactive: true }),
        'flex min-h-14 items-center gap-3 px-4 py-2.5 sm:px-5',
      )}
    >
      <IconTile tone="success" className="size-9 rounded-md [&_svg]:size-4.5">
        <HandCoins />
      </IconTile>
      <span className="grid min-w-0 grow items-center gap-x-3 sm:grid-cols-[minmax(0,1fr)_auto]">
        <span className="min-w-0">
          <span className="block font-medium">Contas a receber lançadas</span>
          <span
            className={cx(
              'block text-caption',
              isLate ? 'font-semibold text-danger' : 'text-ink-3',
            )}
          >
            {isLate
              ? `${money(overdueCents)} vencidos${since ?? ''}`
              : countLabel(count, 'conta em aberto', 'contas em aberto')}
          </span>
        </span>
        <Amount
          cents={amountCents}
          ticker={false}
          className="font-figures text-figure-md font-semibold"
        />
      </span>
    </Link>
  );
}
