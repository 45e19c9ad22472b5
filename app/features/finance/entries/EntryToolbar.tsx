/*
 * Lays out the search, the filter button, the button for a new entry and the situation tabs, all
 * working on the one `filters` object from the caller. The controls here change the filters at
 * once, while the sheet behind the filter button applies its changes on confirmation. Desktops
 * also show the period and type controls in place. The only state kept here is whether the sheet
 * is open.
 */
import { countLabel } from '@torvi/contracts';
import { Button, lateSheet, PillTabs, SearchInput, ToolbarButton, useIsDesktop } from '@torvi/ui';
import { useState } from 'react';
import Funnel from '~icons/ph/funnel-simple';
import Plus from '~icons/ph/plus-bold';
import { type EntrySituation, entrySituations } from '../shared/entryFilters.ts';
import { PeriodControls } from './EntryPeriod.tsx';
import { EntryTypeControl } from './EntryTypeControl.tsx';
import { countFilters } from './entryQuery.ts';
import type { EntryFilterState } from './useEntryFilters.ts';

/**
 * The dynamic import keeps the sheet and its pickers out of the toolbar's static imports. A static
 * import of that module here would undo this.
 */
const EntryFilterSheet = lateSheet(
  async () => (await import('./EntryFilterSheet.tsx')).EntryFilterSheet,
);

/**
 * The tabs follow the key order of `entrySituations`, so reordering that object reorders them. The
 * cast is needed because `Object.keys` returns plain strings.
 */
const situations = (Object.keys(entrySituations) as EntrySituation[]).map((value) => ({
  value,
  label: entrySituations[value].label,
}));

interface EntryToolbarProps {
  filters: EntryFilterState;
  /** Undefined: the member has no permission to add entries. */
  onAdd: (() => void) | undefined;
}

/** Shows search, filters and the button for a new entry. On phones, most filters are in a sheet. */
export function EntryToolbar({ filters, onAdd }: EntryToolbarProps) {
  const isDesktop = useIsDesktop();
  const [isFiltering, setFiltering] = useState(false);
  const { values, change } = filters;
  // The second argument says whether this is a phone, where the type control is missing from the
  // toolbar. The count appears as a badge and is also spoken in the button's label when it is
  // above zero.
  const count = countFilters(values, !isDesktop);

  return (
    <div className="grid grid-cols-1 gap-2.5 lg:gap-3">
      <div className="flex gap-2 max-lg:px-3 lg:flex-wrap">
        <SearchInput
          placeholder={
            isDesktop ? 'Buscar descrição, favorecido ou documento' : 'Buscar lançamento'
          }
          value={filters.text}
          onChange={filters.setText}
          className="min-w-0 grow lg:basis-64"
        />
        {isDesktop && <PeriodControls values={values} onChange={change} />}
        <ToolbarButton
          label="Filtros"
          icon={<Funnel />}
          badge={count}
          aria-label={count > 0 ? `Filtros (${countLabel(count, 'ativo', 'ativos')})` : 'Filtros'}
          onClick={() => setFiltering(true)}
        />
        {onAdd &&
          (isDesktop ? (
            <Button leftIcon={<Plus />} onClick={onAdd}>
              Novo lançamento
            </Button>
          ) : (
            <ToolbarButton
              variant="primary"
              label="Novo lançamento"
              icon={<Plus />}
              onClick={onAdd}
            />
          ))}
        <EntryFilterSheet open={isFiltering} onOpenChange={setFiltering} filters={filters} />
      </div>
      <div className="flex items-center gap-4">
        <div className="min-w-0 grow">
          <PillTabs
            aria-label="Situação"
            value={values.situation}
            onChange={(situation) => change({ situation })}
            items={situations}
            className="max-lg:px-3 lg:-ml-1 lg:pl-1"
          />
        </div>
        {isDesktop && <EntryTypeControl values={values} onChange={change} />}
      </div>
    </div>
  );
}
