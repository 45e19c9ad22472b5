import {
  countLabel,
  formatDayMonthYear,
  joined,
  type OrderListItem,
  type SalesSummary,
  sumOf,
} from '@torvi/contracts';
import {
  Button,
  Card,
  EmptyState,
  ListSkeleton,
  lateSheet,
  PagePills,
  SearchInput,
  ToolbarButton,
} from '@torvi/ui';
import { useState } from 'react';
import { useSearchParams } from 'react-router';
import { Money } from '#core/money/Money.tsx';
import { useSearchText } from '#core/navigation/useSearchText.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { ReadList } from '#core/page/ReadList.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useToday } from '#core/session/useToday.ts';
import Funnel from '~icons/ph/funnel';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import { useHasSales, useSalesHistory } from '../api/orders.ts';
import { dayLabel } from '../shared/dayLabels.ts';
import { SaleHistoryRow } from './SaleHistoryRow.tsx';
import { SalesHistoryIntro } from './SalesHistoryIntro.tsx';
import {
  countFilters,
  groupByDay,
  readSalesFilters,
  type SalesFilters,
  salesPeriods,
  salesQuery,
  writeSalesFilters,
} from './salesFilters.ts';

const SalesFilterSheet = lateSheet(
  async () => (await import('./SalesFilterSheet.tsx')).SalesFilterSheet,
);

/** Lists completed and canceled sales by day. */
export function SalesHistoryPage() {
  return useHasSales().data === false ? <SalesHistoryIntro /> : <SalesHistory />;
}

function SalesHistory() {
  const today = useToday();
  const seesAll = usePermission('sales.view_all');
  const [params, setParams] = useSearchParams();
  const filters = readSalesFilters(params);
  const { text, setText, search, clear } = useSearchText();
  const [isFiltering, setFiltering] = useState(false);
  const list = useSalesHistory(salesQuery(filters, { today, search, seesAll }));

  function write(next: SalesFilters) {
    const searched = params.get('q');
    setParams({ ...writeSalesFilters(next), ...(searched && { q: searched }) }, { replace: true });
  }
  const filterCount = countFilters(filters);
  const isNarrowed = filterCount > 0 || search !== '' || filters.period !== 'all';

  /**
   * Opens or closes the filter sheet. If the user has selected a custom period but no dates, closing the sheet removes
   * the period filter.
   */
  function closeSheet(open: boolean) {
    setFiltering(open);
    const isUnset = filters.period === 'custom' && !(filters.from && filters.to);
    if (!open && isUnset) write({ ...filters, period: 'all' });
  }

  return (
    <PageScaffold
      title="Histórico"
      width="xl"
      bleed
      header={
        <PagePills
          aria-label="Período"
          value={filters.period}
          items={salesPeriods.map(({ value, tab }) => ({ value, label: tab }))}
          onChange={(period) => {
            write({ ...filters, period });
            if (period === 'custom') setFiltering(true);
          }}
        />
      }
    >
      <div className="grid grid-cols-1 gap-3 pt-3 lg:gap-4 lg:px-6 lg:py-4">
        <div className="flex gap-2 max-lg:px-4">
          <SearchInput
            aria-label="Buscar vendas"
            placeholder="Buscar por número, cliente ou produto"
            value={text}
            onChange={setText}
            className="grow lg:max-w-110"
          />
          <ToolbarButton
            icon={<Funnel />}
            label="Filtros"
            badge={filterCount}
            onClick={() => setFiltering(true)}
          />
        </div>
        {list.data && <Summary list={list} filters={filters} />}
        <ReadList
          bleed
          list={list}
          what="as vendas"
          skeleton={<ListSkeleton rows={8} avatar={false} label="Carregando vendas" />}
          empty={
            <EmptyState
              compact
              icon={<MagnifyingGlass />}
              title="Nenhuma venda encontrada"
              description={
                isNarrowed
                  ? `Tente outro período ou limpe os filtros.${seesAll ? '' : ' Aqui só aparecem as suas vendas.'}`
                  : 'As vendas concluídas aparecem aqui.'
              }
              actions={
                isNarrowed && (
                  <Button
                    variant="outline"
                    onClick={() => clear(...Object.keys(writeSalesFilters(filters)))}
                  >
                    Limpar filtros
                  </Button>
                )
              }
            />
          }
        >
          {(orders) => <Days orders={orders} hasMore={list.hasNextPage} showsSeller={seesAll} />}
        </ReadList>
      </div>
      <SalesFilterSheet
        open={isFiltering}
        onOpenChange={closeSheet}
        value={filters}
        onApply={(next) => {
          write(next);
          setFiltering(false);
        }}
        showsSeller={seesAll}
      />
    </PageScaffold>
  );
}

interface SummaryProps {
  list: ReturnType<typeof useSalesHistory>;
  filters: SalesFilters;
}

/** Shows the number and total of the sales that match the filters. The total is left out while it is unknown. */
function Summary({ list: { data, hasNextPage }, filters }: SummaryProps) {
  const { timezone } = useMe().company;
  if (!data) return null;
  const { total, items, pages } = data;
  const summary = pages[0]?.summary;
  const listedCents = () => sumOf(groupByDay(items, timezone), ({ totalCents }) => totalCents);
  const totalCents = summary?.totalCents ?? (hasNextPage ? undefined : listedCents());
  const count = filters.status === 'canceled' ? total : (summary?.salesCount ?? total);
  return (
    <div className="text-label text-ink-2 max-lg:px-4">
      <p className="flex flex-wrap items-baseline justify-between gap-x-4">
        <span>
          {countLabel(count, 'venda', 'vendas')}
          {periodNote(filters)}
        </span>
        {totalCents !== undefined && total > 0 && (
          <span>
            Total: <Money cents={totalCents} className="text-ink" />
          </span>
        )}
      </p>
      {totalNotes(summary).map((note) => (
        <p key={note} className="text-balance text-right text-caption text-ink-3">
          {note}
        </p>
      ))}
    </div>
  );
}

/** Explains why the total differs from other figures, such as the seller's commission. Empty: it doesn't. */
function totalNotes(summary: SalesSummary | undefined): string[] {
  if (!summary) return [];
  const { hasOtherMethods, hasSiteSales, hasSalesForColleagues } = summary;
  const forColleagues = `as ${hasSiteSales ? '' : 'vendas '}que você registrou para colegas`;
  const others = joined(' e ', [
    hasSiteSales && 'as vendas do site',
    hasSalesForColleagues && forColleagues,
  ]);
  return [
    ...(others ? [`Com ${others}.`] : []),
    ...(hasOtherMethods ? ['Inclui o que foi pago de outras formas.'] : []),
  ];
}

function periodNote({ period, from, to }: SalesFilters): string {
  if (period === 'all') return '';
  if (period === 'custom' && from && to) {
    return ` de ${formatDayMonthYear(from)} a ${formatDayMonthYear(to)}`;
  }
  return ` · ${salesPeriods.find(({ value }) => value === period)?.label}`;
}

interface DaysProps {
  orders: readonly OrderListItem[];
  hasMore: boolean;
  showsSeller: boolean;
}

function Days({ orders, hasMore, showsSeller }: DaysProps) {
  const { timezone } = useMe().company;
  const days = groupByDay(orders, timezone);
  return (
    <div className="grid grid-cols-1 gap-5">
      {days.map(({ day, orders: ofDay, count, totalCents }, at) => {
        const label = dayLabel(day, timezone);
        // Count and total of the last loaded day are hidden, since more of its sales may be on the next page.
        const isWhole = !hasMore || at < days.length - 1;
        return (
          <section key={day} aria-label={label} className="grid grid-cols-1 gap-2">
            <h2 className="flex items-baseline justify-between gap-3 max-lg:px-4">
              <span className="flex flex-wrap items-baseline gap-x-2">
                <span className="font-semibold">{label}</span>
                {isWhole && (
                  <span className="text-caption text-ink-3">
                    {countLabel(count, 'venda', 'vendas')}
                  </span>
                )}
              </span>
              {isWhole && <Money cents={totalCents} />}
            </h2>
            <Card className="max-lg:rounded-none max-lg:border-x-0">
              <ul className="divide-y divide-line">
                {ofDay.map((order) => (
                  <SaleHistoryRow
                    key={order.id}
                    order={order}
                    timezone={timezone}
                    showsSeller={showsSeller}
                  />
                ))}
              </ul>
            </Card>
          </section>
        );
      })}
    </div>
  );
}
