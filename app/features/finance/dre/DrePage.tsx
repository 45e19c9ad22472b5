/*
 * Takes the chosen period from the URL, loads the income statement for it, and shows the title,
 * the picker and the report. The period isn't kept in component state. The picker writes a new
 * query, which renders the page again, and the parsed period then feeds the title, the request and
 * the address of the print page. A reload therefore keeps the chosen period.
 */
import { formatDayMonthYear, formatMonthYear, monthName, monthOf } from '@torvi/contracts';
import { ReportSkeleton } from '@torvi/ui';
import { useNavigate, useSearchParams } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageIntro } from '#core/page/PageIntro.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { ReadRecord } from '#core/page/ReadRecord.tsx';
import { useToday } from '#core/session/useToday.ts';
import Printer from '~icons/ph/printer';
import { useDre } from '../api/reports.ts';
import { FinanceLayout } from '../shared/FinanceLayout.tsx';
import { DrePeriodPicker } from './DrePeriodPicker.tsx';
import { DreReportView } from './DreReportView.tsx';
import { type DrePeriod, drePeriodQuery, isRange, parseDrePeriod } from './drePeriod.ts';

/** Shows the income statement (DRE) of a month or a range of days. */
export function DrePage() {
  const navigate = useNavigate();
  const [params, setParams] = useSearchParams();
  const today = useToday();
  // A missing or invalid period, or a month after the current one, becomes the current month here,
  // so the code below needs no checks of its own.
  const period = parseDrePeriod(params, monthOf(today));

  return (
    <FinanceLayout
      tab="dre"
      actions={
        <>
          <PrivacyAction />
          <HeaderAction
            showLabel
            quiet
            icon={<Printer />}
            label="Imprimir"
            onClick={() => void navigate(`${paths.incomeStatementPrint}?${drePeriodQuery(period)}`)}
          />
        </>
      }
    >
      <div className="grid grid-cols-1 gap-4 lg:gap-5">
        <PageIntro
          eyebrow="Demonstração do resultado"
          title={titleOf(period, today)}
          description="Cada coisa no mês a que pertence, paga ou não. Por isso é diferente do que entrou e saiu."
        >
          <DrePeriodPicker
            period={period}
            today={today}
            onChange={(next) => setParams(drePeriodQuery(next), { replace: true })}
          />
        </PageIntro>
        <ReadRecord read={useDre(period)} skeleton={<ReportSkeleton label="Carregando o DRE" />}>
          {(report) => <DreReportView report={report} period={period} />}
        </ReadRecord>
      </div>
    </FinanceLayout>
  );
}

/**
 * Names both days of a range. A month of the current year goes without its year: with today in
 * 2025, 2025-03 gives just the month name, while 2024-03 gives month and year.
 */
function titleOf(period: DrePeriod, today: string): string {
  if (isRange(period)) {
    return `Resultado de ${formatDayMonthYear(period.from)} a ${formatDayMonthYear(period.to)}`;
  }
  const { month } = period;
  // Month and day keys both start with a four-digit year, so their first four characters can be
  // compared directly.
  const isThisYear = month.slice(0, 4) === today.slice(0, 4);
  return `Resultado de ${isThisYear ? monthName(month) : formatMonthYear(month)}`;
}
