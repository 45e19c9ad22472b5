import { countLabel, type DashboardSummary, type IntelligenceAlert } from '@torvi/contracts';
import { Badge, Card, SectionTitle } from '@torvi/ui';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { useAlerts } from '#features/intelligence/api/alerts.ts';
import { AlertRow } from '#features/intelligence/shared/AlertRow.tsx';

const most = 4;

/** What needs a hand now. Where that can't be asked, the day's own figures still know of the shelves. */
export function Alerts({ summary }: { summary: DashboardSummary }) {
  const { data, isError } = useAlerts();
  const alerts = data ?? (isError ? lowStockAlert(summary) : []);
  // What a new shop still has to set up stands among its first steps.
  const shown = alerts.filter(({ id, link }) => link && id !== 'setup_pending').slice(0, most);
  if (shown.length === 0) return null;
  return (
    <section>
      <SectionTitle className="mb-3">
        Precisa de atenção <Badge className="ml-1">{shown.length}</Badge>
      </SectionTitle>
      <Card className="flex snap-x overflow-x-auto max-sm:-mx-4 max-sm:rounded-none max-sm:border-x-0 sm:grid sm:grid-cols-2 sm:overflow-hidden xl:grid-cols-[repeat(auto-fit,minmax(15rem,1fr))]">
        {shown.map((alert) => (
          <AlertRow
            key={alert.id}
            alert={alert}
            brief
            className="relative shrink-0 snap-start p-4 shadow-[-1px_-1px_0_var(--color-line)] max-sm:w-4/5 max-sm:max-w-80 sm:min-w-0"
          />
        ))}
      </Card>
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
