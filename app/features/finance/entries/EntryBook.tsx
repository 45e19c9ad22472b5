/*
 * Renders the loaded entries as a list grouped by day, with a totals strip and a count line above
 * and a load-more button below. The `list` query supplies the entries, totals and paging,
 * `filters` decides which date groups them, and `selection` is shared by the count line, the rows
 * and the placement of the action bar. The finance permission and the screen size together decide
 * whether checkboxes and pay actions appear. Rows report clicks through callbacks and keep no
 * state here.
 */
import { countLabel, type FinanceEntry, formatInteger } from '@torvi/contracts';
import { Button, Card, Checkbox, useIsDesktop } from '@torvi/ui';
import { Fragment, type ReactNode } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { LoadMore } from '#core/page/LoadMore.tsx';
import { ReadList } from '#core/page/ReadList.tsx';
import { loadMorePropsOf } from '#core/query/usePagedQuery.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import type { useEntryList } from '../api/entries.ts';
import { DayGroup } from '../shared/DayGroup.tsx';
import { ignoresPeriod } from '../shared/entryFilters.ts';
import { PhonePeriod } from './EntryPeriod.tsx';
import { EntryRow } from './EntryRow.tsx';
import { EntryTotalsStrip } from './EntryTotalsStrip.tsx';
import { periodPhrase } from './entryQuery.ts';
import { type EntryDay, groupByDay } from './groupByDay.ts';
import type { EntryFilterState } from './useEntryFilters.ts';
import type { EntrySelection } from './useSelection.ts';

interface EntryBookProps {
  list: ReturnType<typeof useEntryList>;
  filters: EntryFilterState;
  selection: EntrySelection;
  onOpen: (entry: FinanceEntry) => void;
  /**
   * Reaches the rows only if the member may manage finance; `EntryRow` takes a missing handler as
   * a sign to leave out its pay column.
   */
  onPay: (entry: FinanceEntry) => void;
  /**
   * Bar with actions for the selected entries. In the DOM, it follows the day of the entry that was selected last, so
   * that keyboard users soon reach it.
   */
  bar: ReactNode;
  empty: ReactNode;
}

/** Lists the entries by day, below their totals. */
export function EntryBook({ list, filters, selection, onOpen, onPay, bar, empty }: EntryBookProps) {
  const isDesktop = useIsDesktop();
  const canManage = usePermission('finance.manage');
  const { timezone } = useMe().company;
  // With the permission, desktops show checkboxes at once, while phones show them only after
  // selection has been turned on in the count line. Without it there are none on either.
  const showsBoxes = canManage && (isDesktop || selection.isOn);
  // The totals are read from the first page alone, because they cover all entries found and not
  // just one page. Adding them up over the pages would count the same amounts several times.
  const totals = list.data?.pages[0]?.totals;
  const total = list.data?.total ?? 0;
  // Overdue entries and those due today are always grouped by due date.
  const dateField = ignoresPeriod(filters.values) ? 'due' : filters.values.dateField;

  // `isSelected` has three states: true or false draws a checkbox, and undefined draws none.
  // Passing false for a row without checkboxes would put a phone row in selection mode, where a
  // tap selects instead of opening.
  const rowOf = (entry: FinanceEntry) => (
    <EntryRow
      key={entry.id}
      entry={entry}
      isDesktop={isDesktop}
      isSelected={showsBoxes ? selection.has(entry) : undefined}
      onSelect={() => selection.toggle(entry)}
      onOpen={() => onOpen(entry)}
      onPay={canManage ? () => onPay(entry) : undefined}
    />
  );

  // The bar stands above the first day until an entry has been selected last, then after the day
  // that holds this entry. The days are matched by id, so the match doesn't depend on object
  // identity. For `isWhole`, take three loaded days with a next page: days 0 and 1 show a balance
  // and day 2 doesn't. Once there is no next page, all three do.
  return (
    <Card className="overflow-clip max-lg:rounded-none max-lg:border-x-0">
      {!isDesktop && <PhonePeriod filters={filters} />}
      <ReadList list={withoutPages(list)} what="os lançamentos" flush empty={empty}>
        {(entries) => (
          <>
            {totals && <EntryTotalsStrip totals={totals} />}
            <CountLine
              selection={selection}
              total={total}
              showsBoxes={showsBoxes}
              canSelect={canManage && !isDesktop}
            >
              {`${countLabel(total, 'lançamento', 'lançamentos')} ${periodPhrase(filters.values)}`}
            </CountLine>
            {!selection.last && bar}
            {groupByDay(entries, dateField, timezone).map((day, at, { length }) => (
              <Fragment key={day.day}>
                <DaySection
                  {...day}
                  // The last loaded day may continue on the next page, so its balance isn't shown yet.
                  isWhole={!list.hasNextPage || at < length - 1}
                  hasPayColumn={isDesktop && canManage}
                >
                  {day.entries.map(rowOf)}
                </DaySection>
                {day.entries.some(({ id }) => id === selection.last?.id) && bar}
              </Fragment>
            ))}
            <LoadMore
              {...loadMorePropsOf(list)}
              byButton
              label={`Carregar mais (${formatInteger(entries.length)} de ${formatInteger(total)})`}
              className="border-t border-line"
            />
          </>
        )}
      </ReadList>
    </Card>
  );
}

/** Keeps `ReadList` from loading further pages, since this list has its own button for that. */
function withoutPages({ fetchNextPage: _, ...list }: EntryBookProps['list']) {
  return list;
}

interface CountLineProps {
  selection: EntrySelection;
  total: number;
  showsBoxes: boolean;
  /**
   * True: shows a button that makes the checkboxes visible. Only phones need it, because they hide the checkboxes at
   * first.
   */
  canSelect: boolean;
  children: ReactNode;
}

/**
 * Shows the text passed as children until something is selected, then the number of selected
 * entries in its place.
 */
function CountLine({ selection, total, showsBoxes, canSelect, children }: CountLineProps) {
  const count = selection.selected.length;
  // "All" means all loaded entries, so the total is added while more exist: with 50 loaded and
  // selected out of 120, the line reads "50 de 120 selecionados". In other cases the plain count
  // is enough.
  const marked =
    selection.isAll && count < total
      ? `${formatInteger(count)} de ${formatInteger(total)} selecionados`
      : countLabel(count, 'selecionado', 'selecionados');
  return (
    <div className="flex min-h-11 items-center gap-3 px-4 text-label text-ink-2 lg:px-5">
      {showsBoxes && (
        <Checkbox
          aria-label="Selecionar todos os carregados"
          checked={selection.isAll}
          onCheckedChange={selection.toggleAll}
          className="max-lg:w-9 max-lg:justify-center"
        />
      )}
      <span className="grow py-1 text-balance">{count > 0 ? marked : children}</span>
      {canSelect && (
        <Button variant="link" onClick={selection.isOn ? selection.clear : selection.start}>
          {selection.isOn ? 'Cancelar' : 'Selecionar'}
        </Button>
      )}
    </div>
  );
}

interface DaySectionProps extends Omit<EntryDay, 'entries'> {
  isWhole: boolean;
  /**
   * Must be true under the same condition as the pay column in `EntryRow` (desktop and permission
   * to manage), because it pads the day's heading to suit rows that have this column.
   */
  hasPayColumn: boolean;
  children: ReactNode;
}

function DaySection({ day, balanceCents, isWhole, hasPayColumn, children }: DaySectionProps) {
  const money = useMoney();
  return (
    <DayGroup
      day={day}
      headClassName={hasPayColumn ? 'lg:pr-31 lg:pl-13' : ''}
      aside={isWhole && <span title="Saldo do dia">{money(balanceCents, { signed: true })}</span>}
    >
      {children}
    </DayGroup>
  );
}
