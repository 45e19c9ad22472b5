import { SegmentedControl } from '@torvi/ui';
import type { EntryFilters } from '../shared/entryFilters.ts';

interface EntryTypeControlProps {
  values: EntryFilters;
  onChange: (changes: Partial<EntryFilters>) => void;
}

/** Selects income, expenses or both. A change removes the category filter, since each category belongs to one type. */
export function EntryTypeControl({ values, onChange }: EntryTypeControlProps) {
  return (
    <SegmentedControl
      aria-label="Tipo"
      value={values.type}
      onChange={(type) => type !== values.type && onChange({ type, categoryId: '' })}
      options={[
        { value: 'all', label: 'Tudo' },
        { value: 'income', label: 'Receitas' },
        { value: 'expense', label: 'Despesas' },
      ]}
    />
  );
}
