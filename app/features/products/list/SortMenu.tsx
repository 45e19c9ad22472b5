/*
 * Lets the user choose the sort order of the product list. It keeps no state: the caller passes
 * the current order and gets the chosen one through `onChange`.
 */
import { ActionMenu, ToolbarButton, useIsDesktop } from '@torvi/ui';
import SortAscending from '~icons/ph/sort-ascending';
import { type ProductSort, productSortOptions } from './itemFilters.ts';

interface SortMenuProps {
  value: ProductSort;
  onChange: (sort: ProductSort) => void;
}

export function SortMenu({ value, onChange }: SortMenuProps) {
  const isDesktop = useIsDesktop();
  // For 'price_asc' this is "Menor preço". It is shown on the button and also completes the label
  // of the menu.
  const current = productSortOptions.find((option) => option.value === value)?.label ?? '';
  return (
    <ActionMenu
      label={`Ordenar produtos: ${current}`}
      align={isDesktop ? 'start' : 'end'}
      trigger={<ToolbarButton icon={<SortAscending />} label={current} />}
      items={productSortOptions.map((option) => ({
        label: option.label,
        checked: option.value === value,
        onSelect: () => onChange(option.value),
      }))}
    />
  );
}
