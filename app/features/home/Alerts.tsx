import { countLabel, type DashboardSummary, type IntelligenceAlert } from '@torvi/contracts';
import { Badge, SectionTitle } from '@torvi/ui';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { useAlerts } from '#features/intelligence/api/alerts.ts';
import { AlertRow } from '#features/intelligence/shared/AlertRow.tsx';

const most = 4;

/** Shows up to four alerts. If they can't be loaded, a low-stock alert is built from the dashboard summary instead. */
export function Alerts({ summary }: { summary: DashboardSummary }) {
  const { data, isError } = useAlerts();
  const alerts = data ?? (isError ? lowStockAlert(summary) : []);
  // The alert about unfinished setup steps is left out, because the first-steps card shows these steps.
  const shown = alerts.filter(({ id, link }) => link && id !== 'setup_pending').slice(0, most);
  if (shown.length === 0) return null;
  return (
    <section className="mt-3 sm:mt-4">
      <SectionTitle className="mb-3">
        Precisa de atenção <Badge className="ml-1">{shown.length}</Badge>
      </SectionTitle>
      {/* On phones, each alert is a card in a row that scrolls sideways. On wider screens, all share one card. */}
      <div className="-mx-4 flex snap-x scroll-px-4 gap-2.5 overflow-x-auto px-4 scrollbar-none sm:mx-0 sm:grid sm:grid-cols-2 sm:gap-0 sm:overflow-clip sm:rounded-2xl sm:border sm:border-line sm:px-0 sm:shadow-card xl:grid-cols-[repeat(auto-fit,minmax(15rem,1fr))]">
        {shown.map((alert) => (
          <AlertRow
            key={alert.id}
            alert={alert}
            brief
            className="relative w-4/5 max-w-80 shrink-0 snap-start max-sm:rounded-2xl border border-line bg-surface p-4 only:w-full only:max-w-none sm:w-auto sm:max-w-none sm:border-0 sm:shadow-[-1px_-1px_0_var(--color-line)]"
          />
        ))}
      </div>
    </section>
  );
}

function lowStockAlert({ stockConfigured, lowStockCount }: DashboardSummary): IntelligenceAlert[] {
  if (!stockConfigured || lowStockCount === 0) return [];
  return [
    {
      id: 'low_stock',
      severity: 'warning',
      title: countLabel(lowStockCount, 'produto com estoque baixo', 'produtos com estoque baixo'),
      body: 'Reponha antes de acabar para não perder vendas.',
      count: lowStockCount,
      link: withQuery(paths.products, { aba: 'estoque' }),
    },
  ];
}
