import {
  type AbcClass,
  type CustomersAbcReport,
  countLabel,
  formatPhone,
  percentText,
  sumOf,
} from '@torvi/contracts';
import { Card, PillTabs } from '@torvi/ui';
import { useState } from 'react';
import { Link } from 'react-router';
import { useMoney } from '#core/money/useMoney.ts';
import { paths } from '#core/navigation/paths.ts';
import { FactLine } from '#core/page/FactLine.tsx';
import type { CustomerMetric } from '../api/reports.ts';
import { AbcClassBadge } from '../shared/AbcClassBadge.tsx';
import type { AbcClassShare } from './abcSummary.ts';

const mostShown = 100;

interface CustomerRankingProps {
  items: CustomersAbcReport['items'];
  classes: readonly AbcClassShare[];
  metric: CustomerMetric;
}

/** The customers by name, the best first. Each keeps its place in the whole ranking. */
export function CustomerRanking({ items, classes, metric }: CustomerRankingProps) {
  const money = useMoney();
  const [shown, setShown] = useState<AbcClass | 'all'>('all');
  const rows = items
    .map((item, index) => ({ ...item, place: index + 1 }))
    .filter(({ abcClass }) => shown === 'all' || abcClass === shown);
  return (
    <Card>
      <div className="grid gap-3 p-4 sm:px-5">
        <h2 className="font-semibold text-title">Clientes</h2>
        <PillTabs
          aria-label="Classe"
          value={shown}
          onChange={setShown}
          items={[
            { value: 'all', label: 'Todos', count: sumOf(classes, ({ customers }) => customers) },
            ...classes.map(({ abcClass, customers }) => ({
              value: abcClass,
              label: `Classe ${abcClass}`,
              count: customers,
            })),
          ]}
        />
      </div>
      <ol>
        {rows.slice(0, mostShown).map((row) => {
          const orders = countLabel(row.ordersCount, 'pedido', 'pedidos');
          return (
            <li key={row.customerId} className="border-t border-line">
              <Link
                to={paths.customer(row.customerId)}
                className="flex items-center gap-2.5 px-4 py-2.5 -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 sm:px-5"
              >
                <span className="min-w-5 text-right text-caption text-ink-3 tabular-nums">
                  {row.place}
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
      {rows.length > mostShown && (
        <p className="border-t border-line px-4 py-3 text-caption text-ink-3 sm:px-5">
          Mostrando os {mostShown} primeiros. Exporte para ver a lista completa.
        </p>
      )}
    </Card>
  );
}
