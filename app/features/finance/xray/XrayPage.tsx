/*
 * Ties the address, the month picker and the report together. The `mes` parameter is the source of
 * the chosen month: `XrayPage` validates it, loads the report for it and passes it to the header.
 * Picking another month changes the parameter, which leads to a new render and a new read.
 * `ReadRecord` receives the skeleton for the wait and hands the loaded data to `XrayBoard`.
 */
import { isMonth, type MonthKey, monthName, monthOf } from '@torvi/contracts';
import { Highlight, Skeleton } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageIntro } from '#core/page/PageIntro.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { ReadRecord } from '#core/page/ReadRecord.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useToday } from '#core/session/useToday.ts';
import Plus from '~icons/ph/plus-bold';
import { useXray } from '../api/reports.ts';
import { FinanceLayout } from '../shared/FinanceLayout.tsx';
import { MonthPicker } from '../shared/MonthPicker.tsx';
import { XrayBoard } from './XrayBoard.tsx';

/** Shows a month's sales, cash flow and profit, with unpaid bills and account balances. */
export function XrayPage() {
  const navigate = useNavigate();
  // Just controls the button for a new entry; the report is requested either way.
  const canManage = usePermission('finance.manage');
  // The picker writes null for the current month, so that month is represented by the absence of
  // `mes` and a saved address keeps following the calendar.
  const [params, change] = useQueryParams();
  const thisMonth = monthOf(useToday());
  const asked = params.get('mes');
  // Month keys such as "2025-03" sort as text in calendar order, so `<=` is enough to refuse the
  // future. In 2025-03, a request for "2025-04", a malformed value or no value at all gives
  // "2025-03".
  const month = isMonth(asked) && asked <= thisMonth ? asked : thisMonth;
  // Takes the validated month and never the raw parameter.
  const report = useXray(month);

  return (
    <FinanceLayout
      tab="raio-x"
      actions={
        <>
          <PrivacyAction />
          {canManage && (
            <HeaderAction
              showLabel
              icon={<Plus />}
              label="Novo lançamento"
              onClick={() => void navigate(withQuery(paths.entries, { novo: 'despesa' }))}
            />
          )}
        </>
      }
    >
      <div className="grid grid-cols-1 gap-3 lg:gap-4">
        <XrayHeader
          month={month}
          thisMonth={thisMonth}
          onChange={(next) => change({ mes: next === thisMonth ? null : next })}
        />
        <ReadRecord read={report} skeleton={<XraySkeleton />}>
          {(data) => <XrayBoard report={data} />}
        </ReadRecord>
      </div>
    </FinanceLayout>
  );
}

interface XrayHeaderProps {
  month: MonthKey;
  thisMonth: MonthKey;
  onChange: (month: MonthKey) => void;
}

/**
 * The current month is told in the present tense ("Como está") and others in the past ("Como
 * foi"). `thisMonth` is also the upper limit of the picker.
 */
function XrayHeader({ month, thisMonth, onChange }: XrayHeaderProps) {
  // The first four characters of the key are the year, so "2024-12" gives "2024".
  const year = month.slice(0, 4);
  // The year is left out when obvious: seen from 2025-03, the title for "2024-12" ends in "de
  // 2024", but the one for "2025-01" has no year.
  const isThisYear = year === thisMonth.slice(0, 4);
  return (
    <PageIntro
      large
      eyebrow="Raio-X do mês"
      title={
        <>
          {month === thisMonth ? 'Como está ' : 'Como foi '}
          <Highlight>{monthName(month)}</Highlight>
          {!isThisYear && ` de ${year}`}
        </>
      }
      description="Três perguntas, cada uma com a sua regra. Por isso os números não precisam ser iguais."
    >
      <MonthPicker value={month} max={thisMonth} onChange={onChange} className="max-sm:w-full" />
    </PageIntro>
  );
}

/**
 * Imitates the board's outline, with three answer cards above two columns. The bars are keyed by
 * index because their widths repeat: `w-full` occurs twice and would make a duplicate key. The
 * label on the status element tells screen readers what is loading, since the bars hold no text.
 */
function XraySkeleton() {
  return (
    <div role="status" aria-label="Carregando o Raio-X" className="grid gap-3 lg:gap-4">
      <div className="grid gap-3 lg:grid-cols-3 lg:gap-4">
        {['vendas', 'caixa', 'resultado'].map((answer) => (
          <div
            key={answer}
            className="grid content-start gap-4 rounded-2xl border border-line bg-surface p-5"
          >
            {['w-20', 'w-40', 'w-48', 'w-full', 'w-full', 'w-2/3'].map((width, bar) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the bars never change
              <Skeleton key={bar} className={`h-5 ${width}`} />
            ))}
          </div>
        ))}
      </div>
      <div className="grid gap-3 lg:gap-4 xl:grid-cols-[minmax(0,7fr)_minmax(0,5fr)]">
        <Skeleton className="h-96 rounded-2xl" />
        <Skeleton className="h-96 rounded-2xl" />
      </div>
    </div>
  );
}
