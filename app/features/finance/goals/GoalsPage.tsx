import { isMonth, monthName, monthOf, shiftMonth } from '@torvi/contracts';
import { Eyebrow, Skeleton } from '@torvi/ui';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { useToday } from '#core/session/useToday.ts';
import { useGoal } from '../api/goals.ts';
import { FinanceLayout } from '../shared/FinanceLayout.tsx';
import { MonthPicker } from '../shared/MonthPicker.tsx';
import { GoalEditor } from './GoalEditor.tsx';

/** What the store wants of a month, and how far it has come. */
export function GoalsPage() {
  const [params, change] = useQueryParams();
  const thisMonth = monthOf(useToday());
  const asked = params.get('mes');
  const month = isMonth(asked) ? asked : thisMonth;
  const { data, error, refetch } = useGoal(month);

  return (
    <FinanceLayout tab="metas" width="lg" actions={<PrivacyAction />}>
      <div className="grid grid-cols-1 gap-5">
        <header className="flex flex-wrap items-end justify-between gap-4">
          <div className="max-w-130">
            <Eyebrow>Metas</Eyebrow>
            <h2 className="text-heading font-semibold">
              Aonde a loja quer chegar em {monthName(month)}
            </h2>
            <p className="mt-1 text-ink-2">
              {month === thisMonth
                ? 'O progresso usa as vendas concluídas e o lucro do DRE. A projeção segue o ritmo dos dias que já passaram.'
                : 'Metas de outros meses também podem ser ajustadas.'}
            </p>
          </div>
          <MonthPicker
            value={month}
            max={shiftMonth(thisMonth, 12)}
            onChange={(next) => change({ mes: next === thisMonth ? null : next })}
            className="max-sm:w-full"
          />
        </header>
        {data ? (
          <GoalEditor
            // Another month, or a goal that came or went, begins afresh.
            key={`${data.month} ${data.goal !== null}`}
            progress={data}
            thisMonth={thisMonth}
            isWaiting={data.month !== month}
          />
        ) : error ? (
          <LoadError error={error} onRetry={refetch} />
        ) : (
          <div role="status" aria-label="Carregando metas" className="grid gap-4 sm:grid-cols-2">
            {['faturamento', 'lucro', 'ticket', 'pedidos'].map((goal) => (
              <Skeleton key={goal} className="h-44 rounded-2xl" />
            ))}
          </div>
        )}
      </div>
    </FinanceLayout>
  );
}
