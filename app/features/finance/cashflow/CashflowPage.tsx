/*
 * Loads a cashflow projection for the chosen horizon and lays it out as a report. The page owns
 * the horizon and passes it to the title, the control and the query, so the three agree. Once the
 * projection is there, the report derives which days have movement and whether there is anything
 * to project at all. Those two results steer the notice at the top, the chart and the day list.
 * The balances, totals and lowest day come ready in the projection and aren't recalculated here.
 */
import {
  type CashflowProjection,
  cashflowHorizons,
  type DayKey,
  formatDayMonth,
} from '@torvi/contracts';
import {
  Card,
  CardBody,
  CardHeader,
  cx,
  Highlight,
  KpiCard,
  Notice,
  ReportSkeleton,
  SegmentedControl,
} from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';
import { PageIntro } from '#core/page/PageIntro.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { ReadRecord } from '#core/page/ReadRecord.tsx';
import { useToday } from '#core/session/useToday.ts';
import { useCashflow } from '../api/reports.ts';
import { Amount } from '../shared/Amount.tsx';
import { financeDayLabel } from '../shared/entryTexts.ts';
import { FinanceLayout } from '../shared/FinanceLayout.tsx';
import { NotesCard } from '../shared/NotesCard.tsx';
import { StatGrid } from '../shared/StatGrid.tsx';
import { CashflowChart } from './CashflowChart.tsx';
import { CashflowDayList } from './CashflowDayList.tsx';

/**
 * Built once from the shared list of horizons, so the control has no list of its own. The values
 * that the page's state accepts are written out separately and have to match this list.
 */
const horizons = cashflowHorizons.map((value) => ({ value, label: `${value} dias` }));

/** Shows the expected balance of the next 30, 60 or 90 days, and warns if it falls below zero. */
export function CashflowPage() {
  // Read once here and passed down, so the notice, the chart and the day list refer to the same
  // day.
  const today = useToday();
  // Starts at '30', with '60' and '90' as the other choices. A new horizon in the shared list
  // needs to be added here too.
  const [days, setDays] = useSearchParamState('dias', '30', ['60', '90']);
  return (
    <FinanceLayout tab="fluxo" actions={<PrivacyAction />}>
      <div className="grid grid-cols-1 gap-4 lg:gap-5">
        <PageIntro
          eyebrow="Fluxo de caixa projetado"
          title={
            <>
              O saldo dos próximos <Highlight>{days} dias</Highlight>
            </>
          }
          description="Começa no saldo de hoje e soma, dia a dia, o que vai entrar e sair: contas, cartão a receber e despesas fixas."
        >
          <SegmentedControl
            aria-label="Horizonte da projeção"
            value={days}
            onChange={setDays}
            options={horizons}
          />
        </PageIntro>
        <ReadRecord
          read={useCashflow(days)}
          skeleton={<ReportSkeleton label="Carregando a projeção" />}
        >
          {(projection) => <CashflowReport projection={projection} today={today} />}
        </ReadRecord>
      </div>
    </FinanceLayout>
  );
}

/**
 * Takes the projection whole, since the chart and the notice each read their own fields from it.
 */
interface ReportProps {
  projection: CashflowProjection;
  today: DayKey;
}

/**
 * Arranges the loaded projection from the summary down to the details: notice, key figures, chart,
 * days, and finally how it was calculated and what was excluded.
 */
function CashflowReport({ projection, today }: ReportProps) {
  const { from, to, series, lowest, totals, startingBalanceCents, notes } = projection;
  // Looks at both directions, not at the net: a day with 50000 in and 50000 out changes the
  // balance by nothing but still belongs in the list. The chart gets the full projection,
  // including the quiet days.
  const moving = series.filter(({ inCents, outCents }) => inCents !== 0 || outCents !== 0);
  // Needs both conditions. With 80000 in the accounts and no movement, the chart is still drawn as
  // there is a balance to show, while the day list says that nothing is expected.
  const isEmpty = moving.length === 0 && startingBalanceCents === 0;
  // The day list is keyed by the length of the series, so a horizon with a different number of
  // days mounts it anew and folds it back to its first days. A reload with the same length keeps
  // it unfolded.
  return (
    <div className="grid grid-cols-1 gap-4 lg:gap-5">
      <Outlook projection={projection} today={today} isEmpty={isEmpty} />
      <StatGrid label="Resumo da projeção">
        <KpiCard
          label="Saldo hoje"
          value={<Amount cents={startingBalanceCents} from={startingBalanceCents} />}
          hint="Contas ativas e o que está sem conta"
        />
        <KpiCard
          label="Vai entrar"
          value={<Amount cents={totals.inCents} />}
          hint={`Até ${formatDayMonth(to)}`}
        />
        <KpiCard
          label="Vai sair"
          value={<Amount cents={totals.outCents} />}
          hint="Inclui as contas vencidas, hoje"
        />
        <KpiCard
          label="Menor saldo"
          value={
            <Amount
              cents={lowest.balanceCents}
              className={cx(lowest.balanceCents < 0 && 'text-danger')}
            />
          }
          hint={`Em ${formatDayMonth(lowest.date)}`}
        />
      </StatGrid>
      <Card>
        <CardHeader
          title="Saldo projetado"
          subtitle={`De ${formatDayMonth(from)} a ${formatDayMonth(to)}. O ponto marca o dia de menor saldo.`}
        />
        <CardBody>
          {isEmpty ? (
            <p className="py-6 text-center text-ink-2">
              O gráfico aparece quando houver saldo nas contas ou alguma entrada ou saída prevista.
            </p>
          ) : (
            <CashflowChart projection={projection} today={today} />
          )}
        </CardBody>
      </Card>
      <Card>
        <CardHeader
          title="Dia a dia"
          subtitle="Só os dias com alguma entrada ou saída prevista"
          className="pb-3"
        />
        {moving.length > 0 ? (
          <CashflowDayList key={series.length} days={moving} today={today} />
        ) : (
          <p className="px-4 pb-5 text-ink-2 sm:px-5">Nada previsto para o período.</p>
        )}
      </Card>
      <div className="grid grid-cols-1 items-start gap-4 lg:grid-cols-2 lg:gap-5">
        <NotesCard title="Como a projeção é feita" notes={notes} />
        <Excluded projection={projection} />
      </div>
    </div>
  );
}

/**
 * Picks one of three notices, and the order matters. An empty projection has no negative balance
 * either, so without the first check it would be announced as a success.
 */
function Outlook({ projection, today, isEmpty }: ReportProps & { isEmpty: boolean }) {
  const { negative, firstNegativeDate, lowest } = projection;
  // Shared by the danger and the success notice, so both show the lowest balance the same way.
  const lowestBalance = <Amount cents={lowest.balanceCents} ticker={false} />;
  // Lowercased because the label stands in the middle of a sentence in both notices.
  const dayOf = (day: DayKey) => financeDayLabel(day, today).toLowerCase();
  if (isEmpty) {
    return (
      <Notice tone="info" title="Ainda não há nada para projetar">
        A projeção soma o saldo das contas, as contas a pagar e a receber, o cartão a receber e as
        despesas fixas. Lance o primeiro e ela aparece aqui.
      </Notice>
    );
  }
  // The title names the first day below zero, the text the day with the lowest balance; these can
  // differ. If the balance goes to -5000 on one day and to -20000 a week later, the title has the
  // earlier day and the text the later one. Checking the date also rules out an absent value
  // before it is formatted.
  if (negative && firstNegativeDate) {
    return (
      <Notice tone="danger" title={`O saldo fica negativo em ${dayOf(firstNegativeDate)}`}>
        No pior dia ({formatDayMonth(lowest.date)}) ele chega a {lowestBalance}, sem contar o que
        ainda vai vender até lá. Se as vendas não cobrirem, antecipe recebimentos, renegocie contas
        ou transfira dinheiro antes dessa data.
      </Notice>
    );
  }
  return (
    <Notice tone="success" title="O saldo não fica negativo no período">
      O dia mais apertado é {dayOf(lowest.date)}, com {lowestBalance}.
    </Notice>
  );
}

/**
 * Lists amounts that the projection leaves out, so that they aren't mistaken for expected income.
 */
function Excluded({ projection: { excluded } }: Pick<ReportProps, 'projection'>) {
  const money = useMoney();
  // "as const" keeps each row a pair of name and amount. Without it, both positions would have the
  // type string or number, and the amount couldn't be passed on as a number.
  const rows = [
    ['Contas a receber vencidas', excluded.overdueReceivablesCents],
    ['Fiado em aberto', excluded.fiadoOutstandingCents],
  ] as const;
  // One amount is enough for the card: with 0 overdue and 12000 in "fiado", it has a single row.
  const shown = rows.filter(([, cents]) => cents !== 0);
  // Without rows there is no card at all, and the notes stand alone in the grid.
  if (shown.length === 0) return null;
  return (
    <Card>
      <CardHeader title="Fica de fora, porque não dá para saber quando entra" />
      <CardBody>
        <dl className="grid gap-2 text-label">
          {shown.map(([name, cents]) => (
            <div key={name} className="flex justify-between gap-3">
              <dt>{name}</dt>
              <dd className="font-semibold tabular-nums">{money(cents)}</dd>
            </div>
          ))}
        </dl>
      </CardBody>
    </Card>
  );
}
