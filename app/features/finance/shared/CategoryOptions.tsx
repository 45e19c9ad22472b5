import type { EntryType, FinanceCategory } from '@torvi/contracts';

interface CategoryOptionsProps {
  categories: readonly FinanceCategory[];
  type: EntryType | 'all';
}

/** The choices of a `Select`: those of one type, or both in groups. */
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
