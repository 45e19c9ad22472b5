import type { EntryType, FinanceCategory } from '@torvi/contracts';

interface CategoryOptionsProps {
  categories: readonly FinanceCategory[];
  type: EntryType | 'all';
}

/** Renders categories as options of a `Select`. If both types are shown, each has its own group. */
export function CategoryOptions({ categories, type }: CategoryOptionsProps) {
  const optionsOf = (wanted: EntryType) =>
    categories
      .filter((category) => category.type === wanted)
      .map(({ id, name }) => (
        <option key={id} value={id}>
          {name}
        </option>
      ));

  if (type !== 'all') return optionsOf(type);
  return (
    <>
      <optgroup label="Despesas">{optionsOf('expense')}</optgroup>
      <optgroup label="Receitas">{optionsOf('income')}</optgroup>
    </>
  );
}
