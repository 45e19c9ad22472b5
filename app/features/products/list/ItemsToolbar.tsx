/*
 * Lets the user search, sort and, with permission, start the quick creation of a product. The
 * search text and sort order live in `filters`, which the parent shares with the list, so a change
 * here reaches the query without a callback of its own.
 */
import { SearchInput, ToolbarButton, useIsDesktop } from '@torvi/ui';
import { usePermission } from '#core/session/usePermission.ts';
import Lightning from '~icons/ph/lightning';
import Plus from '~icons/ph/plus-bold';
import { SortMenu } from './SortMenu.tsx';
import type { ItemFilters } from './useItemFilters.ts';

interface ItemsToolbarProps {
  filters: ItemFilters;
  onQuickCreate: () => void;
}

export function ItemsToolbar({ filters, onQuickCreate }: ItemsToolbarProps) {
  // Affects just the icon of the create button: a lightning bolt on desktop, a plus elsewhere. The
  // label is the same in both cases.
  const isDesktop = useIsDesktop();
  const canManage = usePermission('products.manage');
  return (
    <div className="flex gap-2 px-3 pt-3 lg:p-0">
      <SearchInput
        value={filters.text}
        onChange={filters.setText}
        onClear={filters.clearSearch}
        placeholder="Item ou código"
        aria-label="Buscar por nome, código, código de barras ou SKU"
        className="min-w-0 grow lg:max-w-104"
      />
      <SortMenu value={filters.sort} onChange={filters.setSort} />
      {canManage && (
        <ToolbarButton
          variant="primary"
          icon={isDesktop ? <Lightning /> : <Plus />}
          label="Cadastro rápido"
          iconLabel="Cadastro rápido de produto"
          onClick={onQuickCreate}
          className="lg:ml-auto"
        />
      )}
    </div>
  );
}
