/*
 * Ties the list of entries to its filters, selection and sheets. The filter values become a query,
 * the query loads the entries, and these feed both the selection and the detail view. Details,
 * payment and the form are separate sheets, each driven by its own state here, and the callbacks
 * passed down move the user from one to the next. The permission to manage finances decides
 * whether new entries can be started.
 */
import type { EntryType, FinanceEntry } from '@torvi/contracts';
import { Button, EmptyState, IlloWallet, lateSheet } from '@torvi/ui';
import { useState } from 'react';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useToday } from '#core/session/useToday.ts';
import { useEntryList } from '../api/entries.ts';
import { ExportButton } from '../shared/ExportButton.tsx';
import { FinanceLayout } from '../shared/FinanceLayout.tsx';
import { PayEntrySheet } from '../shared/PayEntrySheet.tsx';
import { EntryBatchBar } from './batch/EntryBatchBar.tsx';
import { EntryDetailSheet } from './detail/EntryDetailSheet.tsx';
import { EntryBook } from './EntryBook.tsx';
import { EntryToolbar } from './EntryToolbar.tsx';
import { countFilters, entryQuery, periodPhrase, widerPeriod } from './entryQuery.ts';
import { FilterChips } from './FilterChips.tsx';
import { type EntryFilterState, useEntryFilters } from './useEntryFilters.ts';
import { useSelection } from './useSelection.ts';
import { useNewEntryFromUrl, useViewedEntry } from './useViewedEntry.ts';

/**
 * The dynamic import keeps the code of the form out of the module of this page, so the list
 * doesn't have to wait for it.
 */
const EntryFormSheet = lateSheet(
  async () => (await import('./form/EntryFormSheet.tsx')).EntryFormSheet,
);

const ExportSheet = lateSheet(async () => (await import('../shared/ExportSheet.tsx')).ExportSheet);

/** Lists the store's income and expenses, pending and paid, with filters and bulk actions. */
export function EntriesPage() {
  const canManage = usePermission('finance.manage');
  const filters = useEntryFilters();
  const query = entryQuery(filters.values);
  const list = useEntryList(query);
  // While nothing is loaded, selection and detail view work with an empty list instead of
  // undefined.
  const entries = list.data?.items ?? [];
  // The query is passed as text because text compares by content: a newly built object with the
  // same filters still gives the same key.
  const selection = useSelection(entries, JSON.stringify(query));

  const view = useViewedEntry(entries);
  // The entry to be paid, or null if none. Both the list and the detail sheet set it.
  const [paying, setPaying] = useState<FinanceEntry | null>(null);
  // Null means the form is closed. An open form with a null entry creates a new one, and the type
  // then says whether it is income or an expense.
  const [form, setForm] = useState<{ entry: FinanceEntry | null; type: EntryType } | null>(null);
  // A new entry follows the type filter: income if the list is limited to income, and an expense
  // in all other cases.
  const usualType = filters.values.type === 'income' ? 'income' : 'expense';
  // Without the permission this is undefined, not a function that does nothing, so that the empty
  // state can leave out its button.
  const add = canManage ? () => setForm({ entry: null, type: usualType }) : undefined;
  // The address can also ask for a new entry, as the tax link in the income statement does. The
  // permission is checked again because this way doesn't go through the button.
  useNewEntryFromUrl((type) => canManage && setForm({ entry: null, type }));

  return (
    <FinanceLayout
      tab="lancamentos"
      bleed
      className="grid grid-cols-1 gap-2.5 pt-3 lg:gap-4 lg:px-6 lg:py-5"
      actions={
        <>
          <PrivacyAction />
          <EntryExport />
        </>
      }
    >
      <EntryToolbar filters={filters} onAdd={add} />
      <FilterChips filters={filters} />
      <EntryBatchBar entries={selection.selected} onClear={selection.clear}>
        {(bar) => (
          <EntryBook
            list={list}
            filters={filters}
            selection={selection}
            onOpen={view.open}
            onPay={setPaying}
            bar={bar}
            empty={<NoEntries filters={filters} onAdd={add} />}
          />
        )}
      </EntryBatchBar>
      <EntryDetailSheet
        entry={view.entry}
        onClose={view.close}
        onPay={setPaying}
        onEdit={(entry) => {
          // The details close before the form opens, so that the two sheets don't lie on top of
          // each other. The entry is passed along directly and doesn't depend on the closed view.
          view.close();
          setForm({ entry, type: entry.type });
        }}
      />
      <PayEntrySheet entry={paying} onClose={() => setPaying(null)} onPaid={view.close} />
      <EntryFormSheet
        open={form !== null}
        onOpenChange={() => setForm(null)}
        entry={form?.entry ?? null}
        type={form?.type ?? 'expense'}
      />
    </FinanceLayout>
  );
}

/**
 * Keeps its open state to itself, so opening the export doesn't render the whole list again. The
 * sheet is given the current month and entries only, independent of the filters on the page.
 */
function EntryExport() {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <ExportButton onOpen={() => setOpen(true)} />
      <ExportSheet
        open={isOpen}
        onOpenChange={setOpen}
        period={{ preset: 'this_month' }}
        only={['finance-entries']}
      />
    </>
  );
}

interface NoEntriesProps {
  filters: EntryFilterState;
  /**
   * Undefined if the user may not add entries; the empty state then has no button.
   */
  onAdd: (() => void) | undefined;
}

/**
 * Distinguishes two reasons for an empty list. If filters hide the entries, it offers to clear
 * them; if the period just has none, it offers to add one.
 */
function NoEntries({ filters, onAdd }: NoEntriesProps) {
  const { values } = filters;
  // Can be empty, in which case the button for the wider search is left out.
  const last12Months = widerPeriod(values, useToday());
  // "todas" and an empty search text are the neutral values. Any other value, or at least one
  // counted filter, means that entries may exist outside the current view.
  const isNarrowed =
    values.situation !== 'todas' || values.q !== '' || countFilters(values, true) > 0;
  if (isNarrowed) {
    return (
      <EmptyState
        illustration={<IlloWallet />}
        title="Nada encontrado com esses filtros"
        description="Tente outro período ou limpe os filtros."
        actions={
          <>
            {last12Months && (
              <Button variant="soft" onClick={() => filters.change(last12Months)}>
                Buscar nos últimos 12 meses
              </Button>
            )}
            <Button variant="outline" onClick={filters.clear}>
              Limpar filtros
            </Button>
          </>
        }
      />
    );
  }
  return (
    <EmptyState
      illustration={<IlloWallet />}
      title={`Nenhum lançamento ${periodPhrase(values)}`}
      description="Cadastre as contas a pagar e a receber (aluguel, fornecedores, vendas a prazo) para acompanhar o que vence e o saldo das contas."
      actions={onAdd && <Button onClick={onAdd}>Novo lançamento</Button>}
    />
  );
}
