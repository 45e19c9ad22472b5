/*
 * Turns the status counts of a coverage report into a heading, a bar and a row of filter chips,
 * without state of its own. A chosen chip goes to the parent through `onFilter`, and the new
 * filter comes back as a prop, from which `matchesFilter` tells the bar which statuses belong to
 * it. The link at the bottom only calls `onAdjust`, so the parent decides what opens.
 */
import {
  countLabel,
  coverageStatuses,
  coverageStatusMeta,
  type StockCoverageReport,
} from '@torvi/contracts';
import { Button, Card } from '@torvi/ui';
import { Swatch } from '#features/statistics/shared/ChartLegend.tsx';
import { CoverageCountsBar } from '../shared/CoverageCountsBar.tsx';
import { coverageStatusStyles, urgentCount } from '../shared/coverageStatuses.ts';
import { FilterChips } from '../shared/FilterChips.tsx';
import { daysText } from './coverageTexts.ts';
import { type CoverageFilter, countOf, matchesFilter } from './stockFilter.ts';

interface CoverageSummaryCardProps {
  report: StockCoverageReport;
  filter: CoverageFilter;
  onFilter: (filter: CoverageFilter) => void;
  onAdjust: () => void;
}

/** Shows how many variants have each stock status, and lets the user filter by status. */
export function CoverageSummaryCard({
  report: { counts, leadTimeDays, targetDays },
  filter,
  onFilter,
  onAdjust,
}: CoverageSummaryCardProps) {
  // Feeds only the heading. The chip for restocking has its own number, because it also includes
  // the variants with status "atencao".
  const urgent = urgentCount(counts);
  // Both totals go through `countOf`, so they follow the same rule as the list filter. With
  // ruptura 2, critico 1, atencao 3, ok 90 and excesso 4, `toRestock` is 6 and `total` is 100.
  const toRestock = countOf(counts, 'repor');
  const total = countOf(counts, 'todas');
  // The groups overlap: a variant in "critico" counts there, under "repor" and under "todas", so
  // the chip counts don't add up to `total`. "repor" is always built here and left out at
  // rendering when `toRestock` is 0, whereas a single status keeps its chip even with a count of
  // 0.
  const options = [
    {
      value: 'repor' as const,
      label: 'Repor agora',
      count: toRestock,
      hint: 'Ruptura, crítico e atenção',
    },
    { value: 'todas' as const, label: 'Todas', count: total },
    ...coverageStatuses.map((status) => ({
      value: status,
      label: coverageStatusMeta[status].label,
      count: counts[status],
      hint: coverageStatusStyles[status].hint,
      icon: <Swatch shape="dot" color={coverageStatusStyles[status].color} />,
    })),
  ];
  return (
    <Card className="min-w-0">
      <div className="grid grid-cols-1 gap-4 p-4 sm:p-5">
        <header className="flex flex-wrap items-baseline justify-between gap-x-4 gap-y-0.5">
          <h2 className="font-semibold text-title">
            {urgent > 0 ? (
              <>
                <span className="text-danger">{countLabel(urgent, 'variação', 'variações')}</span>{' '}
                em ruptura ou acabando em até 7 dias
              </>
            ) : (
              'Nenhuma variação acaba nos próximos 7 dias'
            )}
          </h2>
          <p className="text-caption text-ink-3">
            {countLabel(total, 'variação analisada', 'variações analisadas')}
          </p>
        </header>
        <CoverageCountsBar counts={counts} stands={(status) => matchesFilter(status, filter)} />
        <FilterChips
          label="Filtrar por situação"
          value={filter}
          onChange={onFilter}
          options={options.filter(({ value }) => value !== 'repor' || toRestock > 0)}
        />
      </div>
      <p className="border-line border-t px-4 py-3 text-ink-2 text-label sm:px-5">
        Compra sugerida para {daysText(leadTimeDays)} de prazo do fornecedor e mais{' '}
        {daysText(targetDays)} de venda.{' '}
        <Button variant="link" aria-label="Ajustar a compra sugerida" onClick={onAdjust}>
          Ajustar
        </Button>
      </p>
    </Card>
  );
}
