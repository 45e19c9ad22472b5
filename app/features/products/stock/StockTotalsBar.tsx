/*
 * Shows a bar with the totals of the stock from a summary request of its own. Each figure passes
 * through three states: text once the summary is there, a dash if the first load failed, and a
 * skeleton in between.
 */
import { countLabel } from '@torvi/contracts';
import { BottomBar, Skeleton } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { useStockSummary } from '../api/stock.ts';

/** Shows value and quantity of the store's whole stock, whatever the filters are. */
export function StockTotalsBar() {
  const { data: summary, isLoadingError } = useStockSummary();
  // Undefined is the sign for "still loading": Total then draws the skeleton. Loaded data is
  // tested first, so a dash never replaces figures that are already there.
  const missing = isLoadingError ? '–' : undefined;
  // Without this permission the cost is left out altogether, label included.
  const canViewCost = usePermission('products.view_cost');
  const money = useMoney();

  return (
    <BottomBar variant="dark" className="max-sm:px-3">
      <dl className="flex w-full flex-wrap justify-between gap-x-2 sm:justify-start sm:gap-x-12">
        <Total label="Total" more="(valor de venda)">
          {summary ? money(summary.totalValueCents) : missing}
        </Total>
        {canViewCost && (
          <Total label="Custo" more="do estoque">
            {summary ? money(summary.totalCostCents ?? 0) : missing}
          </Total>
        )}
        <Total label="Em estoque">
          {summary ? countLabel(summary.itemsInStock, 'peça', 'peças') : missing}
        </Total>
      </dl>
    </BottomBar>
  );
}

interface TotalProps {
  label: string;
  /** Second part of the label, hidden on small screens. */
  more?: string;
  /**
   * Required but possibly undefined, so a caller cannot forget to handle the loading state.
   */
  children: string | undefined;
}

function Total({ label, more, children }: TotalProps) {
  return (
    <div>
      <dt className="text-caption text-on-dark-2">
        {label}
        {more && <span className="max-sm:hidden"> {more}</span>}
      </dt>
      <dd className="font-figures text-body font-semibold tabular-nums sm:text-figure-lg">
        {children ?? <Skeleton className="my-1 h-4 w-20 sm:w-28" />}
      </dd>
    </div>
  );
}
