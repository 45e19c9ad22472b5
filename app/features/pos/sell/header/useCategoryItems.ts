/*
 * Puts two fixed choices before the active categories. Until those have loaded, the fixed ones are
 * the whole list.
 */
import { titleCaseIfAllCaps } from '@torvi/contracts';
import { usePosCategories } from '../../api/catalog.ts';

/**
 * 'all' has to match the category that the product search starts with.
 */
const fixedItems = [
  { value: 'all', label: 'Tudo' },
  { value: 'featured', label: 'Destaques' },
];

/** The choices above the products. */
export function useCategoryItems() {
  const { data: categories = [] } = usePosCategories();
  const active = categories.filter((category) => category.isActive);
  return [
    ...fixedItems,
    ...active.map(({ id, name }) => ({ value: id, label: titleCaseIfAllCaps(name) })),
  ];
}
