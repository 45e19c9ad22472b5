/*
 * Shows the goals of the month named by `mes` in the URL. The URL alone holds the chosen month:
 * the picker rewrites the parameter, the page renders again and useGoal reads that month. While
 * the record on screen still belongs to another month, the editor is told to wait.
 */
import { isMonth, monthName, monthOf, shiftMonth } from '@torvi/contracts';
import { Highlight, Skeleton } from '@torvi/ui';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import { PageIntro } from '#core/page/PageIntro.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { ReadRecord } from '#core/page/ReadRecord.tsx';
import { useToday } from '#core/session/useToday.ts';
import { useGoal } from '../api/goals.ts';
import { FinanceLayout } from '../shared/FinanceLayout.tsx';
import { MonthPicker } from '../shared/MonthPicker.tsx';
import { GoalEditor } from './GoalEditor.tsx';

export function GoalsPage() {
  const [params, change] = useQueryParams();
  const thisMonth = monthOf(useToday());
  const asked = params.get('mes');
  // A missing or malformed month falls back to the current one. The picker relies on this:
  // choosing the current month removes the parameter, so that address keeps following the
  // calendar.
  const month = isMonth(asked) ? asked : thisMonth;

  // The picker reaches 12 months ahead, so goals can be set early: in March 2025 it ends at March
  // 2026.
  return (
    <FinanceLayout tab="metas" width="lg" actions={<PrivacyAction />}>
      <div className="grid grid-cols-1 gap-5">
        <PageIntro
          eyebrow="Metas"
          title={
            <>
              Aonde a loja quer chegar em <Highlight>{monthName(month)}</Highlight>
            </>
          }
          description={
            month === thisMonth
              ? 'O progresso usa as vendas concluídas e o lucro do DRE. A projeção segue o ritmo dos dias que já passaram.'
              : 'Metas de outros meses também podem ser ajustadas.'
          }
        >
          <MonthPicker
            value={month}
            max={shiftMonth(thisMonth, 12)}
            onChange={(next) => change({ mes: next === thisMonth ? null : next })}
            className="max-sm:w-full"
          />
        </PageIntro>
        <ReadRecord read={useGoal(month)} skeleton={<GoalsSkeleton />}>
          {(progress) => (
            <GoalEditor
              // The key resets the form when the month changes, or when the goal was created or removed.
              key={`${progress.month} ${progress.goal !== null}`}
              progress={progress}
              thisMonth={thisMonth}
              isWaiting={progress.month !== month}
            />
          )}
        </ReadRecord>
      </div>
    </FinanceLayout>
  );
}

/**
 * Four placeholders, one for each card of the editor and in the same grid, so the layout shifts
 * little when the data arrives. The names serve only as keys.
 */
const GoalsSkeleton = () => (
  <div role="status" aria-label="Carregando metas" className="grid gap-4 sm:grid-cols-2">
    {['faturamento', 'lucro', 'ticket', 'pedidos'].map((goal) => (
      <Skeleton key={goal} className="h-44 rounded-2xl" />
    ))}
  </div>
);
