/*
 * Shows the product categories as scrolling tabs that filter the shared product search. The
 * selected tab is read from the search store and written back through `searchFor`, so it follows
 * changes made elsewhere. `PillTabs` has to remain the direct child of `FadingEdges`, which
 * measures its first child.
 */
import { titleCaseIfAllCaps } from '@torvi/contracts';
import { PillTabs } from '@torvi/ui';
import { useStore } from 'zustand';
import { usePosCategories } from '../../api/catalog.ts';
import { type ProductSearch, searchFor } from '../productSearch.ts';
import { FadingEdges } from './FadingEdges.tsx';

/**
 * These values share the `category` field with the category ids.
 */
const fixedItems = [
  { value: 'all', label: 'Tudo' },
  { value: 'featured', label: 'Destaques' },
];

export function CategoryChipScroller({ search }: { search: ProductSearch }) {
  const category = useStore(search, (state) => state.category);
  return (
    <FadingEdges>
      <PillTabs
        variant="dark"
        aria-label="Categorias"
        value={category}
        onChange={(value) => searchFor(search, { category: value })}
        items={useCategoryItems()}
        className="scroll-px-3 px-3 lg:scroll-px-5 lg:px-5"
      />
    </FadingEdges>
  );
}

function useCategoryItems() {
  // Until the categories have loaded, just the two fixed tabs are shown.
  const { data: categories = [] } = usePosCategories();
  const active = categories.filter((category) => category.isActive);
  return [
    ...fixedItems,
    ...active.map(({ id, name }) => ({ value: id, label: titleCaseIfAllCaps(name) })),
  ];
}
