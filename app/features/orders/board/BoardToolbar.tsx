import { countLabel } from '@torvi/contracts';
import { Button, cx, FilterMenu, SearchInput } from '@torvi/ui';
import { type BoardFilters, boardFilterNames, boardFilters } from './useBoardFilters.tsx';

interface BoardToolbarProps {
  filters: BoardFilters;
  total: number | undefined;
}

export function BoardToolbar({ filters, total }: BoardToolbarProps) {
  const { text, setText, search, isFiltered } = filters;
  const isNarrowed = search !== '' || isFiltered;
  return (
    <div className="flex flex-wrap items-center gap-x-2 gap-y-2.5 max-lg:px-4">
      <SearchInput
        aria-label="Buscar pedidos"
        placeholder="Buscar por número, cliente ou produto"
        value={text}
        onChange={setText}
        className="w-full lg:w-86"
      />
      {boardFilterNames.map((name) => (
        <FilterMenu
          key={name}
          label={boardFilters[name].label}
          value={filters.valueOf(name)}
          options={boardFilters[name].options}
          onChange={(value) => filters.set(name, value)}
        />
      ))}
      {isFiltered && (
        <Button variant="ghost" size="sm" onClick={filters.clear}>
          Limpar filtros
        </Button>
      )}
      {total ? (
        <p
          // On phones, the number of orders is visible only if the list is filtered, to save space. Screen readers
          // always announce the number.
          className={cx('ml-auto text-caption text-ink-2', !isNarrowed && 'max-lg:sr-only')}
        >
          {countLabel(total, 'pedido', 'pedidos')}
          {isNarrowed && (total === 1 ? ' encontrado' : ' encontrados')}
        </p>
      ) : null}
    </div>
  );
}
