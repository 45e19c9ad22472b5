import type { AlertSeverity, DashboardSummary, IntelligenceAlert } from '@torvi/contracts';
import { countLabel } from '@torvi/contracts';
import { Badge, Card, IconTile, SectionTitle } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { maskMoney } from '#core/money/maskMoney.ts';
import { usePrivacyHidden } from '#core/money/usePrivacyStore.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import CaretRight from '~icons/ph/caret-right-bold';
import Info from '~icons/ph/info-fill';
import WarningCircle from '~icons/ph/warning-circle-fill';
import Warning from '~icons/ph/warning-fill';
import { useAlerts } from './api/reports.ts';

const severities: Record<AlertSeverity, { icon: ReactNode; spoken: string }> = {
  danger: { icon: <WarningCircle />, spoken: 'Urgente' },
  warning: { icon: <Warning />, spoken: 'Atenção' },
  info: { icon: <Info />, spoken: 'Aviso' },
};

const most = 4;

/** What needs a hand now. Where that can't be asked, the day's own figures still know of the shelves. */
export function Alerts({ summary }: { summary: DashboardSummary }) {
  const { data, isError } = useAlerts();
  const isHidden = usePrivacyHidden();
  const alerts = data ?? (isError ? lowStockAlert(summary) : []);
  // What a new shop still has to set up stands among its first steps.
  const shown = alerts.filter(({ id }) => id !== 'setup_pending').slice(0, most);
  if (shown.length === 0) return null;
  return (
    <section>
      <SectionTitle className="mb-3">
        Precisa de atenção <Badge className="ml-1">{shown.length}</Badge>
      </SectionTitle>
      <Card className="flex snap-x overflow-x-auto max-sm:-mx-4 max-sm:rounded-none max-sm:border-x-0 sm:grid sm:grid-cols-2 sm:overflow-hidden xl:grid-cols-[repeat(auto-fit,minmax(15rem,1fr))]">
        {shown.map(({ id, severity, title, body, link }) => {
          const { icon, spoken } = severities[severity] ?? severities.info;
          return (
            <Link
              key={id}
              to={link}
              className="relative flex shrink-0 snap-start items-start gap-3 p-4 text-label shadow-[-1px_-1px_0_var(--color-line)] -outline-offset-2 transition-colors hover:bg-surface-2 max-sm:w-4/5 max-sm:max-w-80 sm:min-w-0"
            >
              <IconTile tone={severity} className="size-9 shrink-0 rounded-lg [&_svg]:size-5">
                {icon}
              </IconTile>
              <span className="min-w-0 grow">
                <span className="sr-only">{spoken}: </span>
                <span className="line-clamp-2 font-semibold text-pretty">
                  {isHidden ? maskMoney(title) : title}
                </span>
                <span className="mt-0.5 line-clamp-2 text-caption text-pretty text-ink-3">
                  {isHidden ? maskMoney(body) : body}
                </span>
              </span>
              <CaretRight aria-hidden="true" className="mt-0.75 size-3.5 shrink-0 text-ink-3" />
            </Link>
          );
        })}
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
