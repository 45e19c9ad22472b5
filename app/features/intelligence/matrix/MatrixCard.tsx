/*
 * Shows the matrix in one of two forms, depending on whether the user may see costs. With costs,
 * it is the bubble chart plus a legend and the number of products analysed. Without them, it is a
 * small grid with the count and the best-selling names of each class, so no margin is drawn. Both
 * forms report a picked class through the same callback and leave the filter to the parent. A
 * separate card takes the place of the matrix when no product could be classified.
 */
import {
  countLabel,
  matrixClassOrder,
  type ProductMatrix,
  type ProductMatrixClass,
} from '@torvi/contracts';
import { Card, CardHeader, EmptyState, IlloChart } from '@torvi/ui';
import { MiniMatrix } from '../shared/MiniMatrix.tsx';
import { MatrixQuadrantChart } from './chart/MatrixQuadrantChart.tsx';

interface MatrixCardProps {
  matrix: ProductMatrix;
  /**
   * Undefined means that no single class is chosen.
   */
  selected: ProductMatrixClass | undefined;
  /**
   * Receives the picked class even if it is the current one, so the parent decides whether a
   * second pick removes the filter.
   */
  onPick: (value: ProductMatrixClass) => void;
}

/**
 * Shows all products in a chart of sales and margin. Users who may not see costs get the number of products in each
 * class instead.
 */
export function MatrixCard({ matrix, selected, onPick }: MatrixCardProps) {
  const { days, costVisible, comparesSales, cutoffs, counts } = matrix;
  // The two forms react to different things: the chart to bubbles, the small grid to its
  // quadrants.
  const hint = costVisible
    ? 'Toque numa bolinha para ver os números do produto.'
    : 'Toque num quadrante para ver só aquela classe.';
  return (
    <Card>
      <CardHeader title="Matriz de produtos" subtitle={`Últimos ${days} dias. ${hint}`} />
      <div className="px-3 pt-3 pb-4 sm:px-5">
        {costVisible ? (
          <>
            <MatrixQuadrantChart matrix={matrix} selected={selected} onPick={onPick} />
            <p className="flex flex-wrap gap-x-5 gap-y-1 pt-3 text-caption text-ink-2 max-sm:px-1 [&_b]:font-semibold [&_b]:text-ink">
              <span>
                <b>Horizontal:</b> participação{' '}
                {comparesSales ? 'nas vendas' : 'nas peças vendidas'}
              </span>
              <span>
                <b>Vertical:</b> margem de contribuição
              </span>
              <span>
                <b>Tamanho:</b> receita
              </span>
              <span className="lg:ml-auto">
                {countLabel(cutoffs.eligibleCount, 'produto analisado', 'produtos analisados')}
              </span>
            </p>
          </>
        ) : (
          <>
            <MiniMatrix
              counts={counts}
              names={bestOfEachClass(matrix)}
              selected={selected}
              onPick={onPick}
            />
            <p className="pt-3 text-caption text-ink-2">
              A margem de cada produto fica oculta para o seu usuário. Peça a permissão “Ver custo e
              lucro” para ver o gráfico completo.
            </p>
          </>
        )}
      </div>
    </Card>
  );
}

/**
 * Collects up to three product names per class, highest revenue first, for the grid that replaces
 * the chart.
 */
function bestOfEachClass({ items }: ProductMatrix) {
  // `toSorted` returns a copy. Sorting in place would reorder the `items` that other components
  // read from the same matrix.
  const byRevenue = items.toSorted((a, b) => b.revenueCents - a.revenueCents);
  // Filtering keeps the revenue order, so the first three matches are the top three. A class with
  // one product gives one name, an empty class an empty list.
  const namesOf = (value: ProductMatrixClass) =>
    byRevenue
      .filter((item) => item.class === value)
      .slice(0, 3)
      .map(({ name }) => name);
  // Goes through the fixed class order and not through the items, so classes without products get
  // a key as well.
  return Object.fromEntries(matrixClassOrder.map((value) => [value, namesOf(value)]));
}

/**
 * Expects to be shown only when no product is eligible, and does not check this itself.
 */
export function NothingJudged({ matrix }: { matrix: ProductMatrix }) {
  const { minOrders, days, waiting } = matrix;
  // Points to the waiting list only if it has entries, as that list renders nothing when empty.
  // The leading space separates the sentence from the description it is added to.
  const hint = waiting.length > 0 ? ' Veja abaixo quem está perto.' : '';
  return (
    <Card>
      <EmptyState
        compact
        illustration={<IlloChart />}
        title="Ainda não dá para montar a matriz"
        description={`A matriz precisa de produtos com pelo menos ${minOrders} pedidos nos últimos ${days} dias e custo cadastrado.${hint}`}
      />
    </Card>
  );
}
