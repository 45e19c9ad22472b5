/*
 * Lists the three first products of the profit ranking with their scores. The query and the link
 * both follow the period chosen in the overview. Products without a score are removed before the
 * list is cut to three, and if none remains, a text names the number of orders and the cost that a
 * score requires.
 */
import { formatInteger, type IntelligencePeriod } from '@torvi/contracts';
import { useRanking } from '../../api/analyses.ts';
import { ScoreMeter } from '../../shared/ScoreMeter.tsx';
import { intelligenceHref } from '../../tabs.ts';
import { AnalysisCell } from './AnalysisCell.tsx';
import { periodParams } from './periodParams.ts';

/**
 * useRanking is called while the props are built, so it runs on every render. As a hook it can't
 * move into the children function, which AnalysisCell calls just when there is data.
 */
export function RankingCell({ days }: { days: IntelligencePeriod }) {
  return (
    <AnalysisCell
      title="Ranking de lucro"
      subtitle="Score de 0 a 100: lucro e peças"
      to={intelligenceHref('ranking', periodParams(days))}
      cta="Ver o ranking"
      query={useRanking(days)}
    >
      {({ items, minOrders }) => {
        // Drops null scores and narrows the type to number in one step, which a plain filter on
        // the property might not do. Scores of 82, null and 0 leave 82 and 0, since 0 is a valid
        // score.
        const best = items.flatMap(({ productId, name, score }) =>
          score === null ? [] : [{ productId, name, score }],
        );
        if (best.length === 0) {
          return (
            <p className="text-pretty text-ink-2">
              Ainda nenhum produto com {minOrders}&nbsp;pedidos e custo no período.
            </p>
          );
        }
        // The number is the position among scored products, in the order in which the report lists
        // them. Nothing is sorted here.
        return (
          <ol className="grid gap-3">
            {best.slice(0, 3).map(({ productId, name, score }, index) => (
              <li
                key={productId}
                className="grid grid-cols-[1rem_minmax(0,1fr)_auto] items-baseline gap-x-2 gap-y-1"
              >
                <span aria-hidden="true" className="text-caption text-ink-3">
                  {index + 1}
                </span>
                <span className="cut">{name}</span>
                <b className="font-semibold text-body tabular-nums">{formatInteger(score)}</b>
                <div className="col-span-2 col-start-2">
                  <ScoreMeter value={score} />
                </div>
              </li>
            ))}
          </ol>
        );
      }}
    </AnalysisCell>
  );
}
