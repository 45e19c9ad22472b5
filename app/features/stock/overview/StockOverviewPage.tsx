/*
 * Builds the stock start page from a summary, a forecast and the latest movements. Requests with a
 * known filter in the address go straight to the product list, and the others pass the guard
 * before StockOverview is rendered. That component loads the summary and the forecast once, then
 * shares the forecast between the idle figure and the replenishment card. A store without any
 * stock data gets the first steps instead.
 */
import { EmptyState, IlloOpenBox } from '@torvi/ui';
import { Navigate, useSearchParams } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { StockPageGuard } from '#core/page/StockPageGuard.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useToday } from '#core/session/useToday.ts';
import { useStockSummary } from '#features/products/api/stock.ts';
import { useStockCoverage, useStockCoverageParams } from '../api/stock.ts';
import { FirstSteps, QuickActions } from './QuickActions.tsx';
import { RecentMovementsCard } from './RecentMovementsCard.tsx';
import { ReplenishmentCard } from './replenishment/ReplenishmentCard.tsx';
import { StockFigures } from './StockFigures.tsx';
import { WorkInProgress } from './WorkInProgress.tsx';

export function StockOverviewPage() {
  const filter = useSearchParams()[0].get('filtro');
  // Just these two values redirect, and any other filter is ignored. `replace` drops this address
  // from the history, because going back to it would redirect again.
  if (filter === 'low' || filter === 'out') {
    const to = withQuery(paths.products, { aba: 'estoque', situacao: filter });
    return <Navigate replace to={to} />;
  }
  return (
    <StockPageGuard title="Estoque" perm={['stock.manage', 'products.manage']}>
      <StockOverview />
    </StockPageGuard>
  );
}

function StockOverview() {
  const { data: summary, isError } = useStockSummary();
  // Controls the forecast request, the idle figure and the replenishment card together.
  const forecasts = usePermission('intelligence.view');
  const [params, setParams] = useStockCoverageParams();
  // Hooks must run on every render, so the permission is passed as `enabled` instead of being
  // checked around the call. Without it, no request starts.
  const coverage = useStockCoverage({ days: 30, ...params }, forecasts);
  const today = useToday();

  // Each of these must be zero or missing. A store with no pieces but 3 sold-out items isn't
  // empty, and neither is one whose products are all without stock control. While the summary
  // loads or after it failed, `isEmpty` is undefined, so the normal page appears with its
  // placeholders.
  const isEmpty =
    summary &&
    !summary.itemsInStock &&
    !summary.unmanagedCount &&
    !summary.lowStockCount &&
    !summary.outOfStockCount &&
    !summary.totalValueCents;
  if (isEmpty) {
    return (
      <PageScaffold title="Estoque">
        <EmptyState
          illustration={<IlloOpenBox />}
          title="Seu estoque começa aqui"
          description="Cadastre os produtos com a grade de cores e tamanhos ou registre uma compra do fornecedor para dar entrada nas peças. Depois, esta tela mostra o que repor, o que está parado e quanto vale o estoque."
          actions={<FirstSteps />}
        />
      </PageScaffold>
    );
  }

  // `idle` is null without the permission, which removes the figure. With it, an object is passed
  // even before the report arrives, so the figure shows a placeholder.
  return (
    <PageScaffold title="Estoque" width="xl" bleed actions={<PrivacyAction />}>
      <section
        aria-label="Indicadores do estoque"
        className="grid grid-cols-1 gap-4 max-lg:rounded-b-3xl max-lg:bg-dark max-lg:pb-5 lg:px-6 lg:pt-4"
      >
        <QuickActions />
        <StockFigures
          summary={summary}
          hasFailed={isError}
          idle={forecasts ? { report: coverage.data?.idle, hasFailed: coverage.isError } : null}
        />
      </section>
      <div className="grid grid-cols-1 items-start gap-4 pt-4 pb-4 has-data-buy-bar:pb-32 lg:gap-5 lg:px-6 xl:grid-cols-[minmax(0,1.95fr)_minmax(0,1fr)]">
        {forecasts && (
          <ReplenishmentCard todayKey={today} q={coverage} params={params} setParams={setParams} />
        )}
        <div className="grid grid-cols-1 gap-4 max-lg:px-3.5 lg:gap-5">
          <WorkInProgress today={today} />
          <RecentMovementsCard />
        </div>
      </div>
    </PageScaffold>
  );
}
