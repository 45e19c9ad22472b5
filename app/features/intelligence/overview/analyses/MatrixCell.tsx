/*
 * Shows the product matrix in miniature for the period chosen in the overview. Picking a class
 * opens the matrix tab filtered by it, and the link at the bottom opens the tab without a class.
 * If no product is eligible, whatIsMissing explains the requirements instead of showing an empty
 * grid.
 */
import { countLabel, type IntelligencePeriod, type ProductMatrix } from '@torvi/contracts';
import { useNavigate } from 'react-router';
import { useMatrix } from '../../api/analyses.ts';
import { MiniMatrix } from '../../shared/MiniMatrix.tsx';
import { intelligenceHref } from '../../tabs.ts';
import { AnalysisCell } from './AnalysisCell.tsx';
import { periodParams } from './periodParams.ts';

export function MatrixCell({ days }: { days: IntelligencePeriod }) {
  const matrix = useMatrix(days);
  const navigate = useNavigate();
  // The subtitle takes its days from the data, not from the prop. After a change of period the
  // previous data can stay on screen for a moment, and its count is then still labelled with its
  // own period.
  const { data } = matrix;
  // Shared by the link and by onPick, so that both open the matrix with the same period.
  const period = periodParams(days);
  return (
    <AnalysisCell
      title="Matriz de produtos"
      subtitle={
        data
          ? `${countLabel(data.cutoffs.eligibleCount, 'produto analisado', 'produtos analisados')} em ${data.days} dias`
          : 'Quem vende e quem dá lucro'
      }
      to={intelligenceHref('matriz', period)}
      cta="Abrir a matriz"
      query={matrix}
    >
      {({ cutoffs, counts, minOrders }) =>
        cutoffs.eligibleCount === 0 ? (
          <p className="text-pretty text-ink-2">{whatIsMissing({ counts, minOrders })}</p>
        ) : (
          <>
            <MiniMatrix
              size="sm"
              counts={counts}
              onPick={(classe) => navigate(intelligenceHref('matriz', { classe, ...period }))}
            />
            {counts.waiting > 0 && (
              <p className="mt-2.5 text-caption text-pretty text-ink-3">
                {countLabel(counts.waiting, 'produto aguardando', 'produtos aguardando')} dados:
                menos de {minOrders}&nbsp;pedidos ou sem custo
              </p>
            )}
          </>
        )
      }
    </AnalysisCell>
  );
}

/**
 * Called when eligibleCount is 0, so its text can speak of the matrix as yet to appear.
 */
function whatIsMissing({ counts, minOrders }: Pick<ProductMatrix, 'counts' | 'minOrders'>) {
  const rule = `A matriz aparece quando algum produto tiver ${minOrders} pedidos ou mais e custo cadastrado no período.`;
  // With 0 waiting, a second sentence would report zero products as being close. With 3 waiting,
  // it follows the rule and counts those 3.
  if (counts.waiting === 0) return rule;
  return `${rule} ${countLabel(counts.waiting, 'produto já vendeu e está perto', 'produtos já venderam e estão perto')}.`;
}
