/*
 * Renders a sheet with two groups of option cards, one for the status filter and one for the sort
 * order. It holds no state: the values and setters come from the filters object, and the caller
 * decides through open whether the sheet shows. A choice goes straight to its setter, so the main
 * footer button has nothing to submit and just closes the sheet.
 */
import { Button, OptionCards, Sheet } from '@torvi/ui';
import { type ReactNode, useId } from 'react';
import { stockSortOptions, stockStatusFilters } from './stockFilters.ts';
import type { StockFilterState } from './useStockFilters.ts';

interface StockFilterSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /**
   * The clear button in the footer appears only while chips has entries, so there is no button
   * without effect.
   */
  filters: StockFilterState;
}

/** Lets the user filter and sort the stock list. Each choice takes effect at once. */
export function StockFilterSheet({ open, onOpenChange, filters }: StockFilterSheetProps) {
  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title="Filtrar e ordenar"
      footer={
        <>
          {filters.chips.length > 0 && (
            <Button variant="outline" onClick={filters.clearChips}>
              Limpar
            </Button>
          )}
          <Button onClick={() => onOpenChange(false)}>Ver resultados</Button>
        </>
      }
    >
      <div className="grid gap-5">
        <Section title="Mostrar">
          {(titleId) => (
            <OptionCards
              aria-labelledby={titleId}
              value={filters.status}
              onChange={filters.setStatus}
              options={stockStatusFilters}
            />
          )}
        </Section>
        <Section title="Ordenar por">
          {(titleId) => (
            <OptionCards
              aria-labelledby={titleId}
              value={filters.sort}
              onChange={filters.setSort}
              options={stockSortOptions}
            />
          )}
        </Section>
      </div>
    </Sheet>
  );
}

interface SectionProps {
  title: string;
  /**
   * Takes a function rather than plain nodes, because the content needs the id of the heading for
   * its aria-labelledby.
   */
  children: (titleId: string) => ReactNode;
}

function Section({ title, children }: SectionProps) {
  // Each Section on the page gets its own id from useId, so two headings cannot clash.
  const titleId = useId();
  return (
    <section className="grid gap-2">
      <h3 id={titleId} className="text-label font-medium">
        {title}
      </h3>
      {children(titleId)}
    </section>
  );
}
