/*
 * Turns the lines of the report into rows with signed amounts, the previous amount and the change,
 * and draws them in one of two layouts. Both layouts get their rows from the same preparation
 * step, so a rule about signs, notes or comparison has to be changed only there. Highlighting of
 * sums, the sign in front of a label and the badge for the change are shared as well. Detail rows
 * below a line bypass this step and show their amounts as the report gives them.
 */
import type { DreLine, DreReport } from '@torvi/contracts';
import { Card, cx, DeltaBadge, useIsDesktop } from '@torvi/ui';
import { Fragment } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { formatPercent } from '../shared/formatPercent.ts';
import {
  dreLineAmount,
  dreLineChange,
  dreLinePrefix,
  drePreviousAmount,
  previousLabel,
} from './dreLines.ts';
import type { DrePeriod } from './drePeriod.ts';

interface DreTableProps {
  report: DreReport;
  period: DrePeriod;
}

/** Shows the lines of the income statement, as a table on wide screens and as a list on phones. */
export function DreTable(props: DreTableProps) {
  // Only the layout in use is rendered, instead of hiding the other with CSS, so screen readers
  // don't meet each line twice.
  const isDesktop = useIsDesktop();
  return <Card>{isDesktop ? <WideTable {...props} /> : <LineList {...props} />}</Card>;
}

/**
 * Prepares the rows for both layouts. The signed amounts come first, because the change is
 * calculated from them. For a cost of 120,000 cents after 100,000, the amounts become -120,000 and
 * -100,000, and the change is 20 percent.
 */
function linesOf({ report, period }: DreTableProps) {
  // Decides about the columns of the whole table, while the previous amount of each row can still
  // be null on its own.
  const hasPrevious = report.previous !== null;
  const lines = report.lines.map((line) => {
    const amount = dreLineAmount(line);
    const previous = drePreviousAmount(report, line);
    // With an estimated tax, a notice above the table already explains where the deductions come
    // from. The note of that line is dropped to avoid saying it twice; all other lines keep
    // theirs.
    const isExplainedAbove = line.key === 'deductions' && report.taxes.source === 'estimate';
    return {
      line,
      amount,
      previous,
      change: dreLineChange(line, amount, previous),
      note: isExplainedAbove ? null : line.note,
      margin: line.key === 'gross_profit' ? report.totals.grossMarginPercent : null,
    };
  });
  // The name is filled in even without a previous period, where it falls back to "Mês anterior".
  // Layouts must therefore check for previous data before they show it.
  return { lines, hasPrevious, previousName: previousLabel(report, period) };
}

/**
 * True for subtotals and the total. Only these turn red below zero: cost lines are negative by
 * rule, so red would say nothing there, while a negative sum means a loss.
 */
const isSum = ({ level }: DreLine) => level !== 'line';

/** Returns the props that highlight subtotals, and put the final result on a dark background. */
const rowLook = ({ level }: DreLine, classes = '') =>
  level === 'total'
    ? {
        'data-theme': 'dark',
        className: `bg-dark-in-card text-title font-semibold text-ink ${classes}`,
      }
    : {
        className: cx(
          'border-t border-line',
          level === 'subtotal' && 'bg-surface-2 font-semibold',
          classes,
        ),
      };

/**
 * Has three columns, or five with a previous period. Detail rows have no comparison, so one cell
 * spans the last two columns; whoever adds a column must adjust that span. The gross margin
 * appears beside its label in this layout only.
 */
function WideTable(props: DreTableProps) {
  const money = useMoney();
  const { lines, hasPrevious, previousName } = linesOf(props);
  const headClasses = 'px-3 py-3 text-right text-caption font-medium text-ink-2 last:pr-5';
  // Extra padding on the last cell matches the left padding of the first column, whether or not
  // the comparison columns are there.
  const cellClasses = 'px-3 py-2.5 text-right tabular-nums whitespace-nowrap last:pr-5';
  return (
    <table className="w-full text-label">
      <caption className="sr-only">Demonstração do resultado</caption>
      <thead>
        <tr>
          <th scope="col" className="py-3 pl-5 text-left text-caption font-medium text-ink-2">
            Linha
          </th>
          <th scope="col" className={headClasses}>
            Valor
          </th>
          <th scope="col" className={headClasses}>
            % receita
          </th>
          {hasPrevious && (
            <>
              <th scope="col" className={headClasses}>
                {previousName}
              </th>
              <th scope="col" className={headClasses}>
                Variação
              </th>
            </>
          )}
        </tr>
      </thead>
      <tbody>
        {lines.map(({ line, amount, previous, change, note, margin }) => (
          <Fragment key={line.key}>
            <tr {...rowLook(line)}>
              <th scope="row" className="py-2.5 pl-5 text-left [font-weight:inherit]">
                <span className="flex">
                  <Prefix line={line} />
                  <span>
                    <span className="mr-2 inline-block">{line.label}</span>
                    {margin !== null && (
                      <span className="text-caption font-normal whitespace-nowrap text-ink-2">
                        margem {formatPercent(margin)}
                      </span>
                    )}
                    {note && (
                      <span className="block text-caption font-normal text-ink-3">{note}</span>
                    )}
                  </span>
                </span>
              </th>
              <td className={cx(cellClasses, isSum(line) && amount < 0 && 'text-danger')}>
                {money(amount)}
              </td>
              <td className={cx(cellClasses, 'text-ink-2')}>{formatPercent(line.percent)}</td>
              {hasPrevious && (
                <>
                  <td className={cx(cellClasses, 'font-normal text-ink-2')}>
                    {previous !== null && money(previous)}
                  </td>
                  <td className={cellClasses}>
                    <Change line={line} change={change} />
                  </td>
                </>
              )}
            </tr>
            {line.children?.map((child) => (
              <tr key={child.key} className="text-ink-2">
                <td className="py-1.5 pl-10">{child.label}</td>
                <td className={cx(cellClasses, 'py-1.5')}>{money(child.amountCents)}</td>
                <td className={cx(cellClasses, 'py-1.5')}>{formatPercent(child.percent)}</td>
                {hasPrevious && <td colSpan={2} />}
              </tr>
            ))}
          </Fragment>
        ))}
      </tbody>
    </table>
  );
}

/**
 * The narrow layout has no column headers, so each line repeats the name of the previous period
 * next to its amount. Values that are null are left out along with their label, instead of leaving
 * a gap. Detail rows show only name and amount, without their percentage.
 */
function LineList(props: DreTableProps) {
  const money = useMoney();
  const { lines, previousName } = linesOf(props);
  return (
    <ul className="text-label">
      {lines.map(({ line, amount, previous, change, note }) => (
        <li key={line.key} {...rowLook(line, 'px-4 py-3 first:border-t-0')}>
          <p className="flex justify-between gap-3">
            <span className="flex min-w-0">
              <Prefix line={line} />
              <span className="min-w-0">{line.label}</span>
            </span>
            <span
              className={cx(
                'whitespace-nowrap tabular-nums',
                isSum(line) && amount < 0 && 'text-danger',
              )}
            >
              {money(amount)}
            </span>
          </p>
          <p className="flex flex-wrap gap-x-2.5 pl-5 text-caption font-normal text-ink-2">
            {line.percent !== null && <span>{formatPercent(line.percent)}</span>}
            {previous !== null && (
              <span>
                {previousName}: <span className="whitespace-nowrap">{money(previous)}</span>
              </span>
            )}
            {previous !== null && <Change line={line} change={change} />}
          </p>
          {note && <p className="pl-5 text-caption font-normal text-ink-3">{note}</p>}
          {line.children && (
            <ul className="mt-1.5 grid gap-1 pl-5 font-normal text-ink-2">
              {line.children.map((child) => (
                <li key={child.key} className="flex justify-between gap-3">
                  <span className="min-w-0 wrap-anywhere">{child.label}</span>
                  <span className="shrink-0 whitespace-nowrap tabular-nums">
                    {money(child.amountCents)}
                  </span>
                </li>
              ))}
            </ul>
          )}
        </li>
      ))}
    </ul>
  );
}

/**
 * The fixed width makes labels start at the same position after any of the signs. The normal
 * weight keeps the sign light even in bold rows.
 */
function Prefix({ line }: { line: DreLine }) {
  return <span className="w-5 shrink-0 font-normal text-ink-3">{dreLinePrefix(line)}</span>;
}

/**
 * Shows nothing if there is no comparison, a word if the change is negligible, and a badge
 * otherwise.
 */
function Change({ line, change }: { line: DreLine; change: number | null }) {
  if (change === null) return null;
  // The absolute value covers both directions: 0.04 and -0.04 read "igual", while 0.05 gets a
  // badge.
  if (Math.abs(change) < 0.05) return <span className="text-caption text-ink-3">igual</span>;
  // A rise of 20 percent is good for revenue but bad for a cost, and both arrive as +20. Lines
  // that reduce the result are therefore marked as inverted.
  return <DeltaBadge value={change} invert={line.sign === 'negative'} />;
}
