/*
 * Renders the income statement as a sheet of paper, with a small toolbar that is hidden in print.
 * The period comes from the URL, the report is loaded for it, and only then are the sheet shown
 * and printing allowed to start. Signs, amounts and the label of the previous period come from the
 * same helpers that the table on screen uses, so both show the same values. Amounts are formatted
 * without the privacy-aware money hook, since a printed statement with hidden values would be
 * useless.
 */
import {
  type DreLine,
  type DreReport,
  formatDateTime,
  formatDayMonthYear,
  formatMoney,
  monthOf,
  withNonBreakingSpaces,
} from '@torvi/contracts';
import { Button, cx, PageLoader } from '@torvi/ui';
import { Fragment } from 'react';
import { useNavigate, useSearchParams } from 'react-router';
import { errorMessage } from '#core/api/errors.ts';
import { paths } from '#core/navigation/paths.ts';
import { WindowTitle } from '#core/page/WindowTitle.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useToday } from '#core/session/useToday.ts';
import ArrowLeft from '~icons/ph/arrow-left';
import Printer from '~icons/ph/printer';
import { useDre } from '../api/reports.ts';
import { formatPercent } from '../shared/formatPercent.ts';
import { usePrintOnce } from '../shared/usePrintOnce.ts';
import { dreLineAmount, dreLinePrefix, drePreviousAmount, previousLabel } from './dreLines.ts';
import { type DrePeriod, drePeriodQuery, isRange, parseDrePeriod } from './drePeriod.ts';

/** Shows the income statement for printing. The print dialog opens automatically once. */
export function DrePrintPage() {
  const navigate = useNavigate();
  // The query is parsed with the same rules as on the report page, so the print button and the
  // back button carry the same period in both directions.
  const period = parseDrePeriod(useSearchParams()[0], monthOf(useToday()));
  const { data: report, error } = useDre(period);
  // The condition turns true once the report is there, so the dialog doesn't open over the loading
  // message. The hook has to stay above the early returns below, because React needs the same
  // hooks in the same order on each render.
  usePrintOnce(report !== undefined, 500);

  // The report is checked before the error. If a report is present together with an error, the
  // sheet stays visible; the error text appears only when there is nothing to print.
  if (!report) {
    if (!error) return <PageLoader label="Preparando o DRE..." />;
    return <p className="mx-auto max-w-empty p-10 text-center">{errorMessage(error)}</p>;
  }
  return (
    <div className="min-h-dvh bg-surface-2 p-4 sm:p-8 print:bg-[#fff] print:p-0">
      <div className="mx-auto mb-4 flex max-w-200 justify-between gap-3 print:hidden">
        <Button
          variant="outline"
          leftIcon={<ArrowLeft />}
          onClick={() => void navigate(`${paths.incomeStatement}?${drePeriodQuery(period)}`)}
        >
          Voltar
        </Button>
        <Button leftIcon={<Printer />} onClick={() => window.print()}>
          Imprimir
        </Button>
      </div>
      <DreSheet report={report} period={period} />
    </div>
  );
}

/** Formats an amount for printing. Privacy mode doesn't apply here. */
const onPaper = (cents: number) =>
  withNonBreakingSpaces(cents < 0 ? `− ${formatMoney(-cents)}` : formatMoney(cents));

/**
 * Lays out the printed sheet: header, table of lines, then key figures and notes. The column of
 * the previous period exists only if the report has one. In that column, a line without a matching
 * previous total is printed as zero, and the detail rows get an empty cell so that they have as
 * many columns as the others.
 */
function DreSheet({ report, period }: { report: DreReport; period: DrePeriod }) {
  const { company } = useMe();
  // Break-even revenue can be null, which is printed as "Não calculado". That differs from zero,
  // which is printed as an amount.
  const { lines, previous, totals, breakEvenRevenueCents, runningMonthNote } = report;
  // The note on the unfinished month goes first, since it affects how the whole sheet is read.
  // Each text also serves as the React key in the list below, so the notes must differ from each
  // other.
  const notes = [...(runningMonthNote ? [runningMonthNote] : []), ...report.notes];
  // These are the days the report states, not those in the URL. They appear in the heading for a
  // range only; for a month, the heading uses the label of the report.
  const days = `${formatDayMonthYear(report.from)} a ${formatDayMonthYear(report.to)}`;
  // Less padding in print, so that the statement of a month fits on one page.
  const rowClasses = 'py-1.5 print:py-1';
  // Builds on the row classes, so that label and number cells keep the same height on screen and
  // in print. Digits of equal width and the ban on line breaks keep the amounts aligned in their
  // column.
  const cellClasses = `${rowClasses} pl-3 text-right tabular-nums whitespace-nowrap`;
  // Column of the previous period: hidden on phones for lack of space, but always printed.
  const previousClasses = 'max-sm:not-print:hidden';
  // The sheet sets the light theme and plain black on white itself, so that it looks like paper
  // whatever theme surrounds it.
  return (
    <main
      data-theme="light"
      className="mx-auto max-w-200 overflow-x-auto rounded-2xl bg-[#fff] p-4 text-label text-[#000] shadow-card max-sm:not-print:text-caption sm:p-10 print:max-w-none print:rounded-none print:p-0 print:shadow-none"
    >
      <header className="flex flex-wrap items-end justify-between gap-x-6 border-b border-[#000] pb-3">
        <div>
          <p className="text-title font-semibold">{company.name}</p>
          <WindowTitle>DRE</WindowTitle>
          <h1>Demonstração do resultado (DRE) · {isRange(period) ? days : report.label}</h1>
        </div>
        <p>Regime de competência</p>
      </header>
      <table className="my-4 w-full">
        <thead className="text-caption">
          <tr className="border-b border-line-strong">
            <th scope="col" className={cx(rowClasses, 'text-left font-medium')}>
              Linha
            </th>
            <th scope="col" className={cx(cellClasses, 'font-medium')}>
              Valor
            </th>
            <th scope="col" className={cx(cellClasses, 'font-medium')}>
              % receita
            </th>
            {previous && (
              <th scope="col" className={cx(cellClasses, previousClasses, 'font-medium')}>
                {previousLabel(report, period)}
              </th>
            )}
          </tr>
        </thead>
        <tbody>
          {lines.map((line) => (
            <Fragment key={line.key}>
              <tr className={paperRowClasses(line)}>
                <th scope="row" className={cx(rowClasses, 'text-left [font-weight:inherit]')}>
                  <span className="flex">
                    <span className="w-5 shrink-0">{dreLinePrefix(line)}</span>
                    {line.label}
                  </span>
                </th>
                <td className={cellClasses}>{onPaper(dreLineAmount(line))}</td>
                <td className={cellClasses}>{formatPercent(line.percent)}</td>
                {previous && (
                  <td className={cx(cellClasses, previousClasses)}>
                    {onPaper(drePreviousAmount(report, line) ?? 0)}
                  </td>
                )}
              </tr>
              {line.children?.map((child) => (
                <tr key={child.key} className="text-caption text-ink-2">
                  <td className="py-1 pl-8">{child.label}</td>
                  <td className={cellClasses}>{onPaper(child.amountCents)}</td>
                  <td className={cellClasses}>{formatPercent(child.percent)}</td>
                  {previous && <td className={previousClasses} />}
                </tr>
              ))}
            </Fragment>
          ))}
        </tbody>
      </table>
      {/* The footer isn't split between two pages. Otherwise, the second page could hold just its last line. */}
      <footer className="break-inside-avoid">
        <dl className="grid grid-cols-2 gap-4">
          <Box label="Margem bruta">
            {formatPercent(totals.grossMarginPercent) || 'Sem receita'}
          </Box>
          <Box label="Ponto de equilíbrio">
            {breakEvenRevenueCents === null ? 'Não calculado' : onPaper(breakEvenRevenueCents)}
          </Box>
        </dl>
        {notes.length > 0 && (
          <ul className="mt-4 list-disc pl-5 text-caption">
            {notes.map((note) => (
              <li key={note}>{note}</li>
            ))}
          </ul>
        )}
        <p className="mt-6 text-caption">
          Gerado pelo Torvi em {formatDateTime(Date.now(), company.timezone)}.
        </p>
      </footer>
    </main>
  );
}

/**
 * Ordinary lines get a thin rule below. Subtotals and the total get black rules on both sides and
 * bold text. The row header inherits its weight from here, because browsers would otherwise make
 * each one bold.
 */
const paperRowClasses = ({ level }: DreLine) =>
  level === 'line' ? 'border-b border-line' : 'border-y border-[#000] font-semibold';

/**
 * Must be placed inside a dl element, as it renders a dt and dd pair. It takes text only, so
 * callers turn a missing value into words first.
 */
function Box({ label, children }: { label: string; children: string }) {
  return (
    <div className="rounded-lg p-3 inset-ring inset-ring-line-strong">
      <dt className="text-caption">{label}</dt>
      <dd className="text-title font-semibold">{children}</dd>
    </div>
  );
}
