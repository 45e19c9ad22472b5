import { titleCaseIfAllCaps } from '@torvi/contracts';
import { PillTabs } from '@torvi/ui';
import { useCategories } from '../api/categories.ts';

interface CategoryPillsProps {
  value: string;
  onChange: (categoryId: string) => void;
}

export function CategoryPills({ value, onChange }: CategoryPillsProps) {
  const { data: categories = [], isPending } = useCategories();
  // An empty block takes the place of the pills while they load, so that the content below moves
  // less when they appear.
  if (isPending) return <div className="h-9" />;
  if (categories.length === 0) return null;
  return (
    <PillTabs
      aria-label="Categorias"
      value={value}
      onChange={onChange}
      items={[
        { value: '', label: 'Todos' },
        ...categories.map(({ id, name, productsCount }) => ({
          value: id,
          label: titleCaseIfAllCaps(name),
          count: productsCount,
        })),
      ]}
      // On wide screens, leaves room for the focus ring of the first pill.
      className="max-lg:mask-r-from-[calc(100%-2.25rem)] max-lg:pr-9 max-lg:pl-3 lg:-ml-1 lg:pl-1"
    />
  );
}
