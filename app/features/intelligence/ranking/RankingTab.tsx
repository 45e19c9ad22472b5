/*
 * Loads the ranking for the period, sorts and filters it by the page's parameters, and shows it in
 * portions. The report lists products by score and may hold fewer than its counts say; for another
 * order, a cut list is requested again in that order, and a complete one is sorted here. `Ranking`
 * applies the filter before `rankingRows` sets places and the heading. Its counts always come from
 * the report, so the texts can tell how much the list leaves out.
 */
import {
  countLabel,
  formatInteger,
  type ProfitRanking,
  type RankingOrder,
  rankingOrders,
} from '@torvi/contracts';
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
import { parseRankingOrder, rankingRows } from './rankingRows.ts';

/**
 * The `Record` type makes a new order without a label a type error.
 */
const orderLabels: Record<RankingOrder, string> = {
  score: 'Score',
  margem: 'Margem',
  pecas: 'Peças',
  receita: 'Receita',
};

/** Ranks the products by margin, pieces sold or revenue, or by a score that combines profit and sales. */
export function RankingTab() {
  const { days, setDays, params } = useIntelligenceParams();
  // A missing or unknown value, such as `fortes` from the pairs tab, becomes `score`.
  const order = parseRankingOrder(params.get('ordem'));
  const best = useRanking(days);
  // With 200 items and counts of 150 and 80, the total is 230 and the list is cut.
  const isCut = best.data && best.data.items.length < countOf(best.data);
  // The best by score need not include the best by revenue or pieces, so a cut list can't simply
  // be sorted again. For `score`, or when the list is complete, the arguments equal those of the
  // first call.
  const ranking = useRanking(days, isCut && order !== 'score' ? order : undefined);
  return (
    <AnalysisTab query={ranking} controls={<PeriodSelect value={days} onChange={setDays} />}>
      {(known) => <Ranking ranking={known} order={order} />}
    </AnalysisTab>
  );
}

const countOf = ({ counts }: ProfitRanking) => counts.withScore + counts.withoutScore;

function Ranking({ ranking, order }: { ranking: ProfitRanking; order: RankingOrder }) {
  const { days, minOrders, costVisible, items, counts } = ranking;
  const { params, update } = useIntelligenceParams();
  const hidesRest = params.get('sem-score') === 'ocultar';
  // A score of 0 counts as a score, so such products stay when the others are hidden.
  const scored = items.filter(({ score }) => score !== null);
  const rows = rankingRows(hidesRest ? scored : items, order);
  // Compares with the total that fits the filter. With 100 scored rows, a `withScore` of 100 and
  // 20 products without a score, the list is short only while those 20 are meant to be shown but
  // are absent.
  const isShort = rows.length < (hidesRest ? counts.withScore : countOf(ranking));

  // The default choices are written as null. The margin order is disabled when costs are hidden,
  // and the chip appears only if there is something to hide. `rows.length` in the subtitle counts
  // the whole list, not the portion of 40 on screen.
  return (
    <>
      <div className="flex flex-wrap items-center gap-2">
        <SegmentedControl
          aria-label="Ordenar por"
          size="sm"
          options={rankingOrders.map((value) => ({
            value,
            label: orderLabels[value],
            disabled: value === 'margem' && !costVisible,
          }))}
          value={order}
          onChange={(value) => update({ ordem: value === 'score' ? null : value })}
        />
        {counts.withoutScore > 0 && (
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
            counts.withScore > 0
              ? `${countLabel(counts.withScore, 'produto com score', 'produtos com score')} nos últimos ${days} dias. ${isShort ? `A lista mostra os ${formatInteger(rows.length)} melhores. ` : ''}O primeiro é a referência (100).`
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
        produto e 40% {ranking.comparesSales ? 'do número de vendas dele' : 'das peças vendidas'},
        sempre comparando com o melhor do período. Só ganha score quem tem {minOrders}&nbsp;pedidos
        e custo cadastrado. Destaque no catálogo não soma pontos.
      </p>
    </>
  );
}

/**
 * `isEmpty` refers to the report before filtering. True means there is nothing to rank at all;
 * false means the filter removed every row, so the text suggests undoing it.
 */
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
