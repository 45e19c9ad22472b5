import { type CashMovement, cashMovementTypeLabels, formatTime, joined } from '@torvi/contracts';
import { IconTile } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import Minus from '~icons/ph/minus-bold';
import Plus from '~icons/ph/plus-bold';

interface CashMovementListProps {
  movements: readonly CashMovement[];
  /** Time zone of the store. */
  tz: string;
}

/** Lists cash taken out of the drawer or put into it, newest first. */
export function CashMovementList({ movements, tz }: CashMovementListProps) {
  const money = useMoney();
  if (movements.length === 0) {
    return (
      <p className="px-4 pb-4 text-label text-ink-3 sm:px-5">Nenhuma sangria ou suprimento.</p>
    );
  }
  const newestFirst = movements.toSorted((a, b) => (a.createdAt < b.createdAt ? 1 : -1));
  return (
    <ul className="divide-y divide-line border-t border-line">
      {newestFirst.map(({ id, type, amountCents, reason, createdAt, userName }) => {
        const isOut = type === 'withdrawal';
        return (
          <li key={id} className="flex flex-wrap gap-2.5 px-4 py-3 sm:px-5">
            <IconTile
              tone={isOut ? 'danger' : 'success'}
              className="size-8 rounded-md [&_svg]:size-4"
            >
              {isOut ? <Minus /> : <Plus />}
            </IconTile>
            <div className="min-w-0 grow basis-32 wrap-anywhere">
              <p className="line-clamp-2 text-label font-medium">
                {joined(' · ', [cashMovementTypeLabels[type], reason])}
              </p>
              <p className="cut text-caption text-ink-3">
                {joined(' · ', [formatTime(createdAt, tz), userName])}
              </p>
            </div>
            <p className="ml-auto font-figures text-figure-md font-semibold whitespace-nowrap tabular-nums">
              {isOut ? '− ' : '+ '}
              {money(amountCents)}
            </p>
          </li>
        );
      })}
    </ul>
  );
}
