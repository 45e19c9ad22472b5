/*
 * Renders the search field, the button that opens the filters, and a line below them with either
 * the active filters or the number of items. It keeps no state: typing and removing a chip call
 * the filters object, and opening the sheet is left to the parent.
 */
import { Chip, SearchInput, ToolbarButton } from '@torvi/ui';
import Sliders from '~icons/ph/sliders-horizontal';
import X from '~icons/ph/x-bold';
import type { StockFilterState } from './useStockFilters.ts';

interface StockToolbarProps {
  filters: StockFilterState;
  /** Number of items in the list, as text: "12 itens". False: not known. */
  count: string | false;
  onOpenFilters: () => void;
}

export function StockToolbar({ filters, count, onOpenFilters }: StockToolbarProps) {
  // The chips serve twice. With two of them, the button's badge reads 2 and the line shows both
  // chips in place of the count. The line has a minimum height, so the list below stays put when
  // it is empty.
  const { chips } = filters;
  return (
    <div className="grid grid-cols-1 gap-2.5 px-3 pt-3 lg:p-0">
      <div className="flex gap-2">
        <SearchInput
          value={filters.text}
          onChange={filters.setText}
          placeholder="Item ou código"
          aria-label="Buscar no estoque"
          className="min-w-0 grow lg:max-w-104"
        />
        <ToolbarButton
          icon={<Sliders />}
          label="Filtrar e ordenar"
          iconLabel="Filtros e ordenação"
          badge={chips.length}
          onClick={onOpenFilters}
        />
      </div>
      <div className="flex min-h-8 flex-wrap items-center gap-2">
        {chips.map(({ name, label }) => (
          <Chip
            key={name}
            tone="ink"
            aria-label={`Remover filtro ${label}`}
            onClick={() => filters.removeChip(name)}
          >
            {label}
            <X aria-hidden="true" />
          </Chip>
        ))}
        {chips.length === 0 && count && (
          <p className="text-caption text-ink-3">{count} · cada variação aparece separada</p>
        )}
      </div>
    </div>
  );
}
