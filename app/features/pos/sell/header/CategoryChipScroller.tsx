import { titleCaseIfAllCaps } from '@torvi/contracts';
import { PillTabs } from '@torvi/ui';
import { usePosCategories } from '../../api/catalog.ts';
import { FadingEdges } from './FadingEdges.tsx';

const fixedItems = [
  { value: 'all', label: 'Tudo' },
  { value: 'featured', label: 'Destaques' },
];

interface CategoryChipScrollerProps {
  value: string;
  onChange: (category: string) => void;
}

/** The choices above the products. */
export function CategoryChipScroller({ value, onChange }: CategoryChipScrollerProps) {
  return (
    <FadingEdges>
      <PillTabs
        variant="dark"
        aria-label="Categorias"
        value={value}
        onChange={onChange}
        items={useCategoryItems()}
        className="scroll-px-3 px-3 lg:scroll-px-5 lg:px-5"
      />
    </FadingEdges>
  );
}

function useCategoryItems() {
  const { data: categories = [] } = usePosCategories();
  const active = categories.filter((category) => category.isActive);
  return [
    ...fixedItems,
    ...active.map(({ id, name }) => ({ value: id, label: titleCaseIfAllCaps(name) })),
  ];
}
