/*
 * Turns the current filter values into removable chips and adds a link that clears the filters.
 * `useChips` builds a text for each active filter, together with the partial change that switches
 * it off, and the component passes this change to `filters.change` on removal. Names of accounts,
 * categories and suppliers must be looked up, since the filters hold only ids.
 */
import { dreGroupLabels, entryDateFieldLabels } from '@torvi/contracts';
import { Button, Chip, useIsDesktop } from '@torvi/ui';
import { useSupplier } from '#features/suppliers/api/suppliers.ts';
import { useAccountList } from '../api/accounts.ts';
import { useFinanceCategories } from '../api/categories.ts';
import { type EntryFilters, ignoresPeriod } from '../shared/entryFilters.ts';
import { useSupplierAccess } from '../shared/useSupplierAccess.ts';
import type { EntryFilterState } from './useEntryFilters.ts';

/** Shows the active filters that have no control on screen, each with a button to remove it. */
export function FilterChips({ filters }: { filters: EntryFilterState }) {
  const chips = useChips(filters.values);
  if (chips.length === 0) return null;
  return (
    <div className="flex flex-wrap items-center gap-2 max-lg:px-3">
      {chips.map(({ text, without }) => (
        <Chip
          key={text}
          tone="primary"
          removeLabel={`Remover filtro ${text}`}
          onRemove={() => filters.change(without)}
        >
          {text}
        </Chip>
      ))}
      <Button variant="link" onClick={filters.clear}>
        Limpar filtros
      </Button>
    </div>
  );
}

interface FilterChip {
  /**
   * Also serves as the React key. The texts can't clash, because each filter gives at most one
   * chip and starts with its own wording.
   */
  text: string;
  without: Partial<EntryFilters>;
}

function useChips(values: EntryFilters): FilterChip[] {
  const { type, accountId, categoryId, supplierId, dreGroup, dateField } = values;
  const isPhone = !useIsDesktop();
  // Accounts and categories are requested only if their filter is set, as their names aren't
  // needed otherwise. Archived accounts are included so that a filter on one can still show its
  // name.
  const accounts = useAccountList({ includeArchived: true, enabled: accountId !== '' }).data;
  const categories = useFinanceCategories(categoryId !== '').data;
  const seesSuppliers = useSupplierAccess();
  const supplier = useSupplier(seesSuppliers ? supplierId : undefined).data;
  // For "Conta", the id `none` gives "Conta: Sem conta", and a known id gives "Conta: " with the
  // name. While the records are loading, or if the id isn't among them, the text is just "Conta",
  // so the filter can still be removed.
  const nameOf = (what: string, id: string, records: readonly Named[] | undefined) => {
    if (id === 'none') return `${what}: Sem ${what.toLowerCase()}`;
    const name = records?.find((record) => record.id === id)?.name;
    return name ? `${what}: ${name}` : what;
  };

  // Inactive filters leave false in their place, which keeps the order of the chips fixed. Type
  // and date field get chips only on phones, since desktops show their controls in the toolbar.
  // The date field is also left out when the situation ignores the period, because it has no
  // effect then.
  const chips: (FilterChip | false)[] = [
    isPhone &&
      type !== 'all' && {
        text: type === 'income' ? 'Receitas' : 'Despesas',
        without: { type: 'all' },
      },
    accountId !== '' && {
      text: nameOf('Conta', accountId, accounts?.accounts),
      without: { accountId: '' },
    },
    categoryId !== '' && {
      text: nameOf('Categoria', categoryId, categories),
      without: { categoryId: '' },
    },
    supplierId !== '' && {
      text: nameOf('Fornecedor', supplierId, supplier && [supplier]),
      without: { supplierId: '' },
    },
    dreGroup !== '' && {
      text: `Linha do DRE: ${dreGroupLabels[dreGroup]}`,
      without: { dreGroup: '' },
    },
    isPhone &&
      dateField !== 'due' &&
      !ignoresPeriod(values) && {
        text: `Por ${entryDateFieldLabels[dateField].toLowerCase()}`,
        without: { dateField: 'due' },
      },
  ];
  // Comparing with false lets TypeScript narrow the result to `FilterChip[]` without a cast.
  return chips.filter((chip) => chip !== false);
}

/**
 * The part that accounts, categories and suppliers have in common, so that one lookup serves all
 * three.
 */
interface Named {
  id: string;
  name: string;
}
