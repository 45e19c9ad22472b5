import { CommandMenu, Kbd, useIsDesktop } from '@torvi/ui';
import { memo, useState } from 'react';
import { errorMessage } from '#core/api/errors.ts';
import { useShellStore } from '../frame/useShellStore.ts';
import { paletteScore } from './paletteScore.ts';
import { useActionItems } from './useActionItems.tsx';
import { usePaletteSearch } from './usePaletteSearch.ts';
import { useRecentItems } from './useRecentItems.tsx';
import { useResultGroups } from './useResultGroups.tsx';
import { useScreenItems } from './useScreenItems.tsx';

/** Shows the command palette, which finds screens, actions and the store's records. */
export const PaletteMenu = memo(function PaletteMenu({ hasSlashKey }: { hasSlashKey: boolean }) {
  const open = useShellStore((shell) => shell.paletteOpen);
  const setOpen = useShellStore((shell) => shell.setPaletteOpen);
  const isDesktop = useIsDesktop();
  const [search, setSearch] = useState('');
  if (!open && search !== '') setSearch('');

  const typed = search.trim();
  const found = usePaletteSearch(typed);
  const recents = useRecentItems();
  const actions = useActionItems();
  const screens = useScreenItems();
  const results = useResultGroups(found);

  return (
    <CommandMenu
      open={open}
      onOpenChange={setOpen}
      hotkey={false}
      groups={[
        { heading: 'Recentes', items: typed === '' ? recents : [] },
        { heading: 'Ações', items: actions },
        { heading: 'Telas', items: screens },
        ...results,
      ]}
      filter={paletteScore}
      onSearchChange={setSearch}
      loading={found.isSearching}
      placeholder="Buscar telas, ações, produtos, clientes e pedidos"
      emptyText={emptyText(typed, found)}
      footer={
        isDesktop &&
        hasSlashKey && (
          <span className="flex items-center gap-1">
            Tecle <Kbd>/</Kbd> em qualquer tela para buscar
          </span>
        )
      }
    />
  );
});

function emptyText(typed: string, { isSearching, error }: ReturnType<typeof usePaletteSearch>) {
  if (isSearching) return 'Buscando...';
  if (error) return `Não foi possível buscar. ${errorMessage(error)}`;
  if (typed.length === 1) return 'Digite mais uma letra para buscar produtos e clientes.';
  return 'Nada encontrado. Tente o nome, o código ou o telefone.';
}
