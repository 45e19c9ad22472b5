import { countLabel, formatInteger, type ProfitRanking } from '@torvi/contracts';
import {
  buttonClasses,
  Card,
  CardHeader,
  Chip,
  EmptyState,
  IlloChart,
  SegmentedControl,
} from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useRanking } from '../api/analyses.ts';
import { AnalysisTab } from '../shared/AnalysisTab.tsx';
import { FirstRows } from '../shared/FirstRows.tsx';
import { PeriodSelect } from '../shared/PeriodSelect.tsx';
import { useIntelligenceParams } from '../useIntelligenceParams.ts';
import { RankingList } from './RankingList.tsx';
import { parseRankingOrder, rankingOrders, rankingRows } from './rankingRows.ts';

/** The products by what they earn and sell, against the best one. */
export function RankingTab() {
  const { days, setDays } = useIntelligenceParams();
  return (
    <AnalysisTab
      query={useRanking(days)}
      controls={<PeriodSelect value={days} onChange={setDays} />}
    >
      {(ranking) => <Ranking ranking={ranking} />}
    </AnalysisTab>
  );
}

function Ranking({ ranking }: { ranking: ProfitRanking }) {
  const { days, minOrders, costVisible, items, counts } = ranking;
  const { params, update } = useIntelligenceParams();
  const order = parseRankingOrder(params.get('ordem'));
  const hidesRest = params.get('sem-score') === 'ocultar';
  const scored = items.filter(({ score }) => score !== null);
  const rows = rankingRows(hidesRest ? scored : items, order);
  const isCut = rows.length < counts.withScore + (hidesRest ? 0 : counts.withoutScore);

  return (
    <>
      <div className="flex flex-wrap items-center gap-2">
        <SegmentedControl
          aria-label="Ordenar por"
          size="sm"
          options={rankingOrders.map((option) => ({
            ...option,
            disabled: option.value === 'margem' && !costVisible,
          }))}
          value={order}
          onChange={(value) => update({ ordem: value === 'score' ? null : value })}
        />
        {scored.length < items.length && (
          <Chip
            selected={hidesRest}
            onClick={() => update({ 'sem-score': hidesRest ? null : 'ocultar' })}
          >
            Esconder sem score{' '}
            <span className="font-normal tabular-nums">{formatInteger(counts.withoutScore)}</span>
          </Chip>
        )}
      </div>
      <Card>
        <CardHeader
          title="Ranking de lucro"
          subtitle={
            scored.length > 0
              ? `${countLabel(counts.withScore, 'produto com score', 'produtos com score')} nos últimos ${days} dias. ${isCut ? `A lista mostra os ${formatInteger(rows.length)} melhores. ` : ''}O primeiro é a referência (100).`
              : `Nenhum produto com score nos últimos ${days} dias.`
          }
        />
        {rows.length > 0 ? (
          <FirstRows rows={rows} portion={40}>
            {(shown) => <RankingList rows={shown} ranking={ranking} />}
          </FirstRows>
        ) : (
          <Nothing isEmpty={items.length === 0} />
        )}
      </Card>
      <p className="max-w-prose text-caption text-ink-3">
        <b className="font-semibold text-ink-2">Como o score é calculado:</b> 60% vem do lucro do
        produto e 40% das peças vendidas, sempre comparando com o melhor do período. Só ganha score
        quem tem {minOrders} pedidos e custo cadastrado. Destaque no catálogo não soma pontos.
      </p>
    </>
  );
}

const Nothing = ({ isEmpty }: { isEmpty: boolean }) =>
  isEmpty ? (
    <EmptyState
      compact
      illustration={<IlloChart />}
      title="Nenhum produto para ranquear"
      description="O ranking compara o lucro e as peças vendidas de cada produto. Cadastre os produtos com custo e registre as vendas."
      actions={
        <Link to={paths.products} className={buttonClasses({ variant: 'outline' })}>
          Ver produtos
        </Link>
      }
    />
  ) : (
    <EmptyState
      compact
      title="Nada para mostrar"
      description="Mostre também os produtos sem score ou troque o período."
    />
  );
