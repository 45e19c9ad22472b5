/*
 * Reads the period and the order from the page's parameters, loads the product pairs sold
 * together, and shows one pair large with the rest listed below it. The list in the report can be
 * shorter than `pairsCount`, so the order decides whether a second request is needed or the list
 * already here can be sorted. `AnalysisTab` handles loading and failure, and passes on a report
 * once there is one. An empty report gets its own card, and the catalogue note appears in both
 * cases.
 */
import {
  countLabel,
  formatInteger,
  type PairOrder,
  type ProductPairs,
  sortByConfidence,
} from '@torvi/contracts';
import { Card, EmptyState, IlloBoxes, SegmentedControl } from '@torvi/ui';
import { useAffinities } from '../api/analyses.ts';
import { AnalysisTab } from '../shared/AnalysisTab.tsx';
import { PeriodSelect } from '../shared/PeriodSelect.tsx';
import { useIntelligenceParams } from '../useIntelligenceParams.ts';
import { OtherPairs } from './OtherPairs.tsx';
import { StrongestPair } from './StrongestPair.tsx';

const orders: readonly { value: PairOrder; label: string }[] = [
  { value: 'frequentes', label: 'Mais pedidos' },
  { value: 'fortes', label: 'Mais fortes' },
];

/** Shows which products customers often buy together. */
export function PairsTab() {
  const { params, update, days, setDays } = useIntelligenceParams();
  // Anything but `fortes` means `frequentes`, including a missing value. The ranking tab writes
  // its own values under the same key, so one such as `margem` also ends up here as `frequentes`.
  const order = params.get('ordem') === 'fortes' ? 'fortes' : 'frequentes';
  const frequent = useAffinities(days);
  // With 50 items and a `pairsCount` of 120, the list is cut. Before the first answer this is
  // undefined, so the call below starts without an order.
  const isCut = frequent.data && frequent.data.items.length < frequent.data.pairsCount;
  // Sorting a cut list by strength would miss strong pairs that are too rare to be among the most
  // frequent, so only then is the order sent along. Otherwise the arguments equal those of the
  // call above, and `Pairs` sorts the complete list itself.
  const pairs = useAffinities(days, isCut && order === 'fortes' ? order : undefined);
  return (
    <AnalysisTab
      query={pairs}
      controls={
        <div className="flex min-w-0 flex-wrap gap-2">
          <PeriodSelect value={days} onChange={setDays} />
          <SegmentedControl
            aria-label="Ordenar pares"
            size="sm"
            options={orders}
            value={order}
            onChange={(value) => update({ ordem: value === 'fortes' ? value : null })}
          />
        </div>
      }
    >
      {(report) => (
        <>
          {report.items.length > 0 ? (
            <Pairs report={report} order={order} />
          ) : (
            <>
              <NoPairs report={report} />
              <CatalogNote />
            </>
          )}
          <p className="max-w-prose text-caption text-ink-3">
            A porcentagem diz, de quem leva uma peça, quantos levam a outra no mesmo pedido. “Mais
            do que o acaso” compara com o que aconteceria se as duas vendessem sem relação nenhuma.
          </p>
        </>
      )}
    </AnalysisTab>
  );
}

interface PairsProps {
  report: ProductPairs;
  order: PairOrder;
}

function Pairs({
  report: { items, days, totalOrders, minPairOrders, pairsCount },
  order,
}: PairsProps) {
  // For `frequentes` the order of the report is kept. With a single item, `others` is empty and
  // the second list is left out.
  const [first, ...others] = order === 'fortes' ? sortByConfidence(items) : items;
  return (
    <>
      <p className="text-ink-2 text-label">
        <b className="font-semibold text-ink">{formatInteger(totalOrders)}</b> pedidos analisados
        nos últimos {days}&nbsp;dias. {countLabel(pairsCount, 'par aparece', 'pares aparecem')}{' '}
        juntos em {minPairOrders}&nbsp;pedidos ou mais.
        {items.length < pairsCount &&
          ` A lista tem os ${items.length} mais ${order === 'fortes' ? 'fortes' : 'pedidos'}.`}
      </p>
      {first && <StrongestPair pair={first} />}
      <CatalogNote />
      {others.length > 0 && <OtherPairs pairs={others} />}
    </>
  );
}

const NoPairs = ({ report: { days, totalOrders, minPairOrders } }: Pick<PairsProps, 'report'>) => (
  <Card>
    <EmptyState
      compact
      illustration={<IlloBoxes />}
      title="Nenhum par ainda"
      description={`Os pares aparecem quando duas peças saem juntas em pelo menos ${minPairOrders} pedidos. Nos últimos ${days} dias, ${countLabel(totalOrders, 'pedido foi analisado', 'pedidos foram analisados')}.`}
    />
  </Card>
);

/**
 * The numbers in this text are fixed and don't follow the selected period or the report's
 * `minPairOrders`.
 */
const CatalogNote = () => (
  <p className="max-w-prose text-caption text-ink-3">
    <b className="font-semibold text-ink-2">Complete o look no catálogo:</b> na página de cada
    produto aparecem até 4 peças, primeiro as compradas junto (2 pedidos ou mais em 90 dias), depois
    as mais vendidas da mesma categoria. Peça oculta ou esgotada nunca aparece.
  </p>
);
