import { capitalize, type FinanceSummary, type PeriodValue } from '@torvi/contracts';
import { ReportSkeleton } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { FactLine } from '#core/page/FactLine.tsx';
import { LoadError } from '#core/page/LoadError.tsx';
import ArrowDown from '~icons/ph/arrow-down-bold';
import ArrowUp from '~icons/ph/arrow-up-bold';
import { useFinanceSummary } from '../api/reports.ts';
import { Figure, FigureBoard } from '../shared/FigureBoard.tsx';
import { MoneyText } from '../shared/MoneyText.tsx';
import { CashFlowCard } from './CashFlowCard.tsx';

export function CashSection({ period }: { period: PeriodValue }) {
  const { data, error, isFetching, refetch } = useFinanceSummary(period);
  if (!data) {
    return error ? <LoadError error={error} onRetry={refetch} /> : <ReportSkeleton tiles={3} />;
  }
  return (
    <>
      <CashFigures summary={data} />
      <CashFlowCard
        summary={data}
        loading={isFetching}
        footer={
          <TextLink to={paths.finance} arrow>
            Abrir Finanças
          </TextLink>
        }
      />
    </>
  );
}

function CashFigures({ summary }: { summary: FinanceSummary }) {
  const money = useMoney();
  const { incomeCents, expenseCents, netCents } = summary;
  const sources = (
    [
      ['vendas', summary.salesIncomeCents],
      ['fiado', summary.fiadoReceivedCents],
      ['outras', summary.otherIncomeCents],
    ] as const
  )
    .filter(([, cents]) => cents > 0)
    .map(([name, cents], index) => `${index === 0 ? capitalize(name) : name} ${money(cents)}`);
  return (
    <FigureBoard label="Entradas e saídas do período">
      <Figure
        label="Entradas"
        icon={<ArrowDown aria-hidden="true" className="size-4 text-success" />}
        value={<MoneyText cents={incomeCents} />}
        hint={sources.length > 0 ? <FactLine facts={sources} /> : 'Nada recebido no período'}
      />
      <Figure
        label="Saídas"
        icon={<ArrowUp aria-hidden="true" className="size-4 text-danger" />}
        value={<MoneyText cents={expenseCents} />}
        hint="Contas pagas e taxas"
      />
      <Figure
        label="Fluxo líquido"
        value={<MoneyText cents={netCents} />}
        tone={netCents < 0 ? 'danger' : 'success'}
        hint={netCents < 0 ? 'Saiu mais do que entrou' : 'Entrou mais do que saiu'}
      />
    </FigureBoard>
  );
}
