import {
  type AbcClass,
  type CustomersAbcReport,
  countLabel,
  formatPhone,
  type PeriodValue,
  percentText,
  sumOf,
} from '@torvi/contracts';
import { Card, ListSkeleton, PillTabs } from '@torvi/ui';
import { useState } from 'react';
import { Link } from 'react-router';
import { useMoney } from '#core/money/useMoney.ts';
import { paths } from '#core/navigation/paths.ts';
import { FactLine } from '#core/page/FactLine.tsx';
import { type CustomerMetric, useCustomersReport } from '../api/reports.ts';
import { AbcClassBadge } from '../shared/AbcClassBadge.tsx';
import type { AbcClassShare } from './abcSummary.ts';

const mostShown = 100;

interface CustomerRankingProps {
  items: CustomersAbcReport['items'];
  classes: readonly AbcClassShare[];
  period: PeriodValue;
  metric: CustomerMetric;
}

/**
 * Lists up to 100 customers, the best first. If the user filters by class, the customers keep their rank among all
 * customers.
 */
export function CustomerRanking({ items, classes, period, metric }: CustomerRankingProps) {
  const money = useMoney();
  const [shown, setShown] = useState<AbcClass | 'all'>('all');
  const chosen = classes.findIndex(({ abcClass }) => abcClass === shown);
  const countOf = (some: readonly AbcClassShare[]) => sumOf(some, ({ customers }) => customers);
  const total = countOf(chosen < 0 ? classes : classes.slice(chosen, chosen + 1));
  const better = countOf(classes.slice(0, Math.max(chosen, 0)));

  const isShown = ({ abcClass }: { abcClass: AbcClass }) => shown === 'all' || abcClass === shown;
  const listed = items.filter(isShown);
  // The report lists only the best customers of all classes. If it lacks some customers of the chosen class, that class
  // is loaded separately.
  const isCut = shown !== 'all' && listed.length < Math.min(total, mostShown);
  const ofClass = useCustomersReport(period, metric, isCut ? shown : undefined);
  const rows = isCut ? (ofClass.data?.items.filter(isShown) ?? []) : listed;
  return (
    <Card>
      <div className="grid gap-3 p-4 sm:px-5">
        <h2 className="font-semibold text-title">Clientes</h2>
        <PillTabs
          aria-label="Classe"
          value={shown}
          onChange={setShown}
          items={[
            { value: 'all', label: 'Todos', count: countOf(classes) },
            ...classes.map(({ abcClass, customers }) => ({
              value: abcClass,
              label: `Classe ${abcClass}`,
              count: customers,
            })),
          ]}
        />
      </div>
      <ol>
        {rows.slice(0, mostShown).map((row, index) => {
          const orders = countLabel(row.ordersCount, 'pedido', 'pedidos');
          return (
            <li key={row.customerId} className="border-t border-line">
              <Link
                to={paths.customer(row.customerId)}
                className="flex items-center gap-2.5 px-4 py-2.5 -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 sm:px-5"
              >
                <span className="min-w-5 text-right text-caption text-ink-3 tabular-nums">
                  {better + index + 1}
                </span>
                <AbcClassBadge abcClass={row.abcClass} />
                <span className="min-w-0 grow">
                  <span className="line-clamp-2 font-medium wrap-anywhere">{row.name}</span>
                  <span className="block text-caption text-ink-3">
                    <FactLine facts={[row.phone && formatPhone(row.phone), orders]} />
                  </span>
                </span>
                <span className="shrink-0 text-right tabular-nums">
                  <span className="block font-figures font-semibold text-figure-md">
                    {metric === 'revenue' ? money(row.revenueCents) : orders}
                  </span>
                  <span className="block text-caption text-ink-3">
                    {percentText(row.sharePercent)} · acum. {percentText(row.cumulativePercent, 0)}
                  </span>
                </span>
              </Link>
            </li>
          );
        })}
      </ol>
      {rows.length === 0 && ofClass.isFetching && <ListSkeleton rows={6} />}
      {total > mostShown && (
        <p className="border-t border-line px-4 py-3 text-caption text-ink-3 sm:px-5">
          Mostrando os {mostShown} primeiros. Exporte para ver a lista completa.
        </p>
      )}
    </Card>
  );
}
