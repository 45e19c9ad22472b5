/*
 * Turns a series of cashflow days into a list with a button that unfolds the rest. The day list
 * cuts the series to its first days and hands them to a table on desktop or to stacked rows
 * elsewhere; both layouts take the same props. Each layout splits a day into incoming and outgoing
 * parts with the same helper, then leaves the day's result and running balance to two small
 * components that choose the color. Amounts stay in cents until the money formatter renders them.
 */
import type { CashflowDay, DayKey } from '@torvi/contracts';
import { Button, cx, useIsDesktop } from '@torvi/ui';
import { Fragment, type ReactNode, useState } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { financeDayLabel } from '../shared/entryTexts.ts';

/**
 * The name is both the text on screen and the React key, so names must stay unique within one
 * direction of a day.
 */
type Part = readonly [name: string, cents: number];

/** Returns the expected income and expenses of a day by source. Sources without an amount are left out. */
function cashflowDayParts(day: CashflowDay) {
  // Compares with zero rather than testing for a positive amount, so a negative one would still be
  // listed. With receivables of 15000, fixed income of 5000 and zeros elsewhere, incoming becomes
  // "contas a receber" 15000 and "receitas fixas" 5000, in that order.
  const moving = (parts: readonly Part[]) => parts.filter(([, cents]) => cents !== 0);
  return {
    incoming: moving([
      ['contas a receber', day.receivablesCents],
      ['cartão', day.cardReceivablesCents],
      ['cobranças online', day.pendingChargesCents],
      ['receitas fixas', day.recurrencesInCents],
    ]),
    outgoing: moving([
      ['vencidas', day.overduePayablesCents],
      ['contas', day.payablesCents],
      ['despesas fixas', day.recurrencesOutCents],
    ]),
  };
}

/**
 * Also decides whether the button appears: 12 days show no button, 13 days show 12 and "Ver os 13
 * dias".
 */
const daysAtFirst = 12;

/**
 * Lists the given days with their expected income, expenses and balance. Shows the first 12 until the user asks for
 * all.
 */
export function CashflowDayList({ days, today }: { days: readonly CashflowDay[]; today: DayKey }) {
  const isDesktop = useIsDesktop();
  // Lives as long as the component stays mounted, so new days alone don't fold the list again. A
  // caller that wants that has to change the key.
  const [showsAll, setShowsAll] = useState(false);
  const shown = showsAll ? days : days.slice(0, daysAtFirst);
  // Both candidates are declared at module level, so their identity is stable between renders. A
  // component created here instead would remount the whole list on every render.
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

/**
 * Shared by both layouts, which lets the list swap one for the other without adapting props.
 */
interface DaysProps {
  days: readonly CashflowDay[];
  today: DayKey;
}

/**
 * Puts one day in each table row. A direction without parts gets the word "nada" for screen
 * readers, while the cell looks empty; several parts are joined by a middle dot.
 */
function DayTable({ days, today }: DaysProps) {
  const money = useMoney();
  // The heads come from two arrays, left-aligned and right-aligned. Together they must keep the
  // order of the body cells: day, incoming, outgoing, net, balance.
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
          // The pair is mapped by position below, so incoming has to come first to land under
          // "Entra".
          const { incoming, outgoing } = cashflowDayParts(day);
          return (
            <tr key={day.date} className="border-t border-line align-top">
              <th scope="row" className="py-2.5 pl-5 text-left font-medium whitespace-nowrap">
                {financeDayLabel(day.date, today)}
              </th>
              {[incoming, outgoing].map((parts, index) => (
                <td key={index === 0 ? 'in' : 'out'} className="px-3 py-2.5 text-ink-2">
                  {parts.length === 0 && <span className="sr-only">nada</span>}
                  {parts.map(([name, cents], at) => (
                    <Fragment key={name}>
                      {at > 0 && ' · '}
                      {name} <span className="whitespace-nowrap">{money(cents)}</span>
                    </Fragment>
                  ))}
                </td>
              ))}
              <td className="px-3 py-2.5 text-right">
                <Net cents={day.netCents} />
              </td>
              <td className="py-2.5 pr-5 pl-3 text-right">
                <Balance cents={day.balanceCents} />
              </td>
            </tr>
          );
        })}
      </tbody>
    </table>
  );
}

/**
 * The narrow layout has no column heads, so arrows mark the direction of each part and the balance
 * carries its own word.
 */
function DayRows({ days, today }: DaysProps) {
  return (
    <ul>
      {days.map((day) => {
        const { incoming, outgoing } = cashflowDayParts(day);
        return (
          <li key={day.date} className="border-t border-line px-4 py-3 text-label">
            <p className="flex justify-between gap-3 font-medium">
              {financeDayLabel(day.date, today)}
              <Net cents={day.netCents} />
            </p>
            <PartRows parts={incoming} sign={<span className="text-success">↑</span>} />
            <PartRows parts={outgoing} sign={<span className="text-danger">↓</span>} />
            <p className="flex justify-between gap-3 text-caption text-ink-2">
              saldo
              <Balance cents={day.balanceCents} />
            </p>
          </li>
        );
      })}
    </ul>
  );
}

/**
 * Returns a bare array of paragraphs, so a direction without parts adds nothing to the day.
 */
function PartRows({ parts, sign }: { parts: readonly Part[]; sign: ReactNode }) {
  const money = useMoney();
  return parts.map(([name, cents]) => (
    <p key={name} className="flex justify-between gap-3 text-caption text-ink-2">
      <span>
        {sign} {name}
      </span>
      <span className="whitespace-nowrap tabular-nums">{money(cents)}</span>
    </p>
  ));
}

/**
 * Zero counts as good here: a day with 5000 in and 5000 out has a net of 0 and is green. A
 * negative net keeps the normal text color, which leaves red to the balance.
 */
function Net({ cents }: { cents: number }) {
  const money = useMoney();
  return (
    <span className={cx('whitespace-nowrap tabular-nums', cents >= 0 && 'text-success')}>
      {money(cents, { signed: true })}
    </span>
  );
}

/**
 * The opposite emphasis of the net amount: just a balance below zero stands out, and zero itself
 * looks normal.
 */
function Balance({ cents }: { cents: number }) {
  const money = useMoney();
  return (
    <span
      className={cx('whitespace-nowrap tabular-nums', cents < 0 && 'font-semibold text-danger')}
    >
      {money(cents)}
    </span>
  );
}
