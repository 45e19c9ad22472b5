import { formatInteger, type StockCoverageReport } from '@torvi/contracts';
import {
  Badge,
  Button,
  Card,
  Checkbox,
  EmptyState,
  ListSkeleton,
  SectionTitle,
  useMediaQuery,
} from '@torvi/ui';
import { useToday } from '#core/session/useToday.ts';
import { isSuggested, keyOfItem, suggestionNote } from '#features/stock/shared/suggestions.ts';
import type { BuyList } from '#features/stock/shared/useBuyList.ts';
import CheckCircle from '~icons/ph/check-circle-fill';
import { FirstRows } from '../shared/FirstRows.tsx';
import { CoverageRow, coverageColumns } from './CoverageRow.tsx';
import { type CoverageFilter, countOf, matchesFilter, titleOf } from './stockFilter.ts';

interface CoverageListProps {
  report: StockCoverageReport;
  filter: CoverageFilter;
  onShowAll: () => void;
  /** Variants selected for a purchase. Null: the user has no permission for purchases. */
  list: BuyList | null;
}

export function CoverageList({ report, filter, onShowAll, list }: CoverageListProps) {
  const today = useToday();
  const isWide = useMediaQuery('(min-width: 80rem)');
  const total = countOf(report.counts, filter);
  const rows = report.items.filter(({ status }) => matchesFilter(status, filter));
  const suggested = rows.filter(isSuggested);
  return (
    <section className="grid grid-cols-1 gap-3">
      <SectionTitle>
        {titleOf(filter)} <Badge className="ml-1">{formatInteger(total)}</Badge>
      </SectionTitle>
      <Card className="min-w-0">
        {list && suggested.length > 0 && (
          <Checkbox
            className="flex px-4 py-3 text-label sm:px-5"
            checked={list.has(...suggested)}
            onCheckedChange={() => list.toggle(...suggested)}
            label={
              suggested.length === 1
                ? 'Selecionar a variação com compra sugerida'
                : `Selecionar as ${formatInteger(suggested.length)} variações com compra sugerida`
            }
          />
        )}
        {rows.length > 0 ? (
          <>
            {isWide && (
              <div
                aria-hidden="true"
                className={`grid gap-x-4 border-line border-t px-5 py-2.5 text-caption text-ink-3 first:border-t-0 ${coverageColumns}`}
              >
                <span>Peça</span>
                <span>Cobertura</span>
                <span>Acaba</span>
                <span className="text-right">Estoque</span>
                <span className="text-right">Compra sugerida</span>
              </div>
            )}
            <FirstRows rows={rows} portion={50}>
              {(shown) => (
                <ul className="border-line border-t first:border-t-0">
                  {shown.map((item) => (
                    <CoverageRow
                      key={keyOfItem(item)}
                      item={item}
                      list={suggested.length > 0 ? list : null}
                      today={today}
                      isWide={isWide}
                    />
                  ))}
                </ul>
              )}
            </FirstRows>
          </>
        ) : total > 0 ? (
          // The report's counts include variants with this status, but their rows are still being loaded.
          <ListSkeleton rows={6} />
        ) : (
          <EmptyState
            compact
            icon={<CheckCircle />}
            title="Nenhuma variação nesta situação"
            description="Escolha outra situação ou veja todas."
            actions={
              <Button variant="outline" onClick={onShowAll}>
                Ver todas
              </Button>
            }
          />
        )}
      </Card>
      <p className="max-w-prose text-caption text-ink-3">
        {rows.length > 0 &&
          rows.length < total &&
          `A lista mostra as ${formatInteger(rows.length)} ${filter === 'excesso' ? 'com mais estoque' : 'que acabam primeiro'}. `}
        {suggestionNote(30)}
      </p>
    </section>
  );
}
