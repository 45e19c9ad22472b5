import type { CashflowDay, DayKey } from '@torvi/contracts';
import { Button, cx, useIsDesktop } from '@torvi/ui';
import { useState } from 'react';
import { type MoneyFormatter, useMoney } from '#core/money/useMoney.ts';
import { financeDayLabel } from '../shared/entryTexts.ts';

/** What a day brings and takes, each with where it comes from. */
function cashflowDayParts(day: CashflowDay, money: MoneyFormatter) {
  const written = (parts: readonly (readonly [string, number])[]) =>
    parts.filter(([, cents]) => cents !== 0).map(([name, cents]) => `${name} ${money(cents)}`);
  return {
    incoming: written([
      ['contas a receber', day.receivablesCents],
      ['cartão', day.cardReceivablesCents],
      ['cobranças online', day.pendingChargesCents],
      ['receitas fixas', day.recurrencesInCents],
    ]),
    outgoing: written([
      ['vencidas', day.overduePayablesCents],
      ['contas', day.payablesCents],
      ['despesas fixas', day.recurrencesOutCents],
    ]),
  };
}

const daysAtFirst = 12;

/** The days on which something moves. */
export function CashflowDayList({ days, today }: { days: readonly CashflowDay[]; today: DayKey }) {
  const isDesktop = useIsDesktop();
  const [showsAll, setShowsAll] = useState(false);
  const shown = showsAll ? days : days.slice(0, daysAtFirst);
  const List = isDesktop ? DayTable : DayRows;
  return (
    <>
      <List days={shown} today={today} />
      {days.length > daysAtFirst && (
        <div className="border-t border-line py-3 text-center">
          <Button variant="link" className="text-label" onClick={() => setShowsAll(!showsAll)}>
            {showsAll ? 'Mostrar menos' : `Ver os ${days.length} dias`}
          </Button>
        </div>
      )}
    </>
  );
}

interface DaysProps {
  days: readonly CashflowDay[];
  today: DayKey;
}

function DayTable({ days, today }: DaysProps) {
  const money = useMoney();
  const headClasses = 'px-3 py-2.5 text-left text-caption font-medium text-ink-2';
  return (
    <table className="w-full text-label">
      <caption className="sr-only">Entradas e saídas previstas por dia</caption>
      <thead>
        <tr>
          {['Dia', 'Entra', 'Sai'].map((name) => (
            <th key={name} scope="col" className={cx(headClasses, 'first:pl-5')}>
              {name}
            </th>
          ))}
          {['No dia', 'Saldo'].map((name) => (
            <th key={name} scope="col" className={cx(headClasses, 'text-right last:pr-5')}>
              {name}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {days.map((day) => {
          const { incoming, outgoing } = cashflowDayParts(day, money);
          return (
            <tr key={day.date} className="border-t border-line align-top">
              <th scope="row" className="py-2.5 pl-5 text-left font-medium whitespace-nowrap">
                {financeDayLabel(day.date, today)}
              </th>
              {[incoming, outgoing].map((parts, index) => (
                <td key={index === 0 ? 'in' : 'out'} className="px-3 py-2.5 text-ink-2">
                  {parts.join(' · ') || <span className="sr-only">nada</span>}
                </td>
              ))}
              <td className="px-3 py-2.5 text-right whitespace-nowrap tabular-nums">
                <Net cents={day.netCents} />
              </td>
              <td className="py-2.5 pr-5 pl-3 text-right whitespace-nowrap tabular-nums">
                <Balance cents={day.balanceCents} />
              </td>
            </tr>
          );
        })}
      </tbody>
    </table>
  );
}

function DayRows({ days, today }: DaysProps) {
  const money = useMoney();
  return (
    <ul>
      {days.map((day) => {
        const { incoming, outgoing } = cashflowDayParts(day, money);
        return (
          <li
            key={day.date}
            className="flex justify-between gap-3 border-t border-line px-4 py-3 text-label"
          >
            <div className="min-w-0">
              <p className="font-medium">{financeDayLabel(day.date, today)}</p>
              {incoming.length > 0 && (
                <p className="text-caption text-ink-2">
                  <span className="text-success">↑</span> {incoming.join(' · ')}
                </p>
              )}
              {outgoing.length > 0 && (
                <p className="text-caption text-ink-2">
                  <span className="text-danger">↓</span> {outgoing.join(' · ')}
                </p>
              )}
            </div>
            <p className="shrink-0 text-right tabular-nums">
              <Net cents={day.netCents} />
              <span className="block text-caption text-ink-2">
                saldo <Balance cents={day.balanceCents} />
              </span>
            </p>
          </li>
        );
      })}
    </ul>
  );
}

function Net({ cents }: { cents: number }) {
  const money = useMoney();
  return (
    <span className={cents < 0 ? undefined : 'text-success'}>{money(cents, { signed: true })}</span>
  );
}

function Balance({ cents }: { cents: number }) {
  const money = useMoney();
  return <span className={cx(cents < 0 && 'font-semibold text-danger')}>{money(cents)}</span>;
}
