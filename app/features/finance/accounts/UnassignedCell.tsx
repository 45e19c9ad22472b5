/*
 * Draws a full-width warning cell for money that was received but belongs to no account. One half
 * shows the total, the number of receipts and the day they began, and the other splits the amount
 * by payment method. A member who may change accounts also gets a button that starts the routing.
 */
import { countLabel, formatDayMonth, type UnassignedMoney } from '@torvi/contracts';
import { Button } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { AccountIcon } from '../shared/AccountIcon.tsx';
import { Amount } from '../shared/Amount.tsx';

interface UnassignedCellProps {
  unassigned: UnassignedMoney;
  /** Undefined: the member has no permission to change accounts. */
  onRoute: (() => void) | undefined;
}

/** Shows money from payment methods that have no account yet. */
export function UnassignedCell({ unassigned, onRoute }: UnassignedCellProps) {
  // Formats the amounts per method, which are plain text in the list. The total goes through
  // Amount instead.
  const money = useMoney();
  // The date is added only if since has a value, so the sentence also reads well without it.
  const { amountCents, count, since, byMethod } = unassigned;
  // Lists the first four methods in the order received, so with more than four the rows add up to
  // less than the total. Each row renames its amountCents to ofMethod to keep it apart from the
  // cell's total of the same name.
  return (
    <li className="col-span-full grid min-w-0 grid-cols-1 gap-x-8 gap-y-3 bg-warning-soft p-4 sm:p-5 md:grid-cols-2">
      <div className="grid min-w-0 content-start gap-3">
        <div className="flex items-start gap-3">
          <AccountIcon type="unassigned" size="lg" />
          <div className="min-w-0 grow">
            <h2 className="font-semibold text-warning">Não atribuído</h2>
            <p className="text-caption text-ink-2">
              {countLabel(count, 'recebimento', 'recebimentos')} sem conta
              {since && ` desde ${formatDayMonth(since)}`}
            </p>
          </div>
        </div>
        <Amount
          ticker={false}
          cents={amountCents}
          className="font-figures text-figure-stat font-semibold"
        />
        <p className="text-caption text-ink-2">
          O dinheiro existe, mas o Torvi não sabe em qual conta ele está. Por isso os saldos não
          batem com o banco.
        </p>
      </div>
      <div className="grid min-w-0 content-start gap-3">
        <ul className="grid gap-1 text-label">
          {byMethod.slice(0, 4).map(({ key, label, amountCents: ofMethod }) => (
            <li key={key} className="flex justify-between gap-3">
              <span className="text-ink-2">{label}</span>
              <span className="font-medium whitespace-nowrap tabular-nums">{money(ofMethod)}</span>
            </li>
          ))}
        </ul>
        {onRoute && (
          <Button size="sm" variant="outline" className="justify-self-start" onClick={onRoute}>
            Escolher as contas
          </Button>
        )}
      </div>
    </li>
  );
}
