import { IconButton, isAppleDevice, Kbd, Tooltip, useMediaQuery } from '@torvi/ui';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import { useShellStore } from './useShellStore.ts';

/** Shows the button that opens the command palette. */
export function SearchButton() {
  const setPaletteOpen = useShellStore((shell) => shell.setPaletteOpen);
  const isWide = useMediaQuery('(min-width: 80rem)');
  const modifier = isAppleDevice() ? '⌘' : 'Ctrl';
  const shortcut = isAppleDevice() ? 'Meta+K' : 'Control+K';
  const open = () => setPaletteOpen(true);

  if (isWide) {
    return (
      <button
        type="button"
        aria-keyshortcuts={shortcut}
        onClick={open}
        className="flex h-9 w-56 items-center gap-2 rounded-md bg-surface-2 pr-2 pl-3 text-label text-ink-3 transition-colors duration-fast hover:text-ink 2xl:w-64"
      >
        <MagnifyingGlass aria-hidden="true" className="size-5" />
        <span className="grow text-left">Buscar</span>
        <Kbd>{modifier}</Kbd>
        <Kbd>K</Kbd>
      </button>
    );
  }
  return (
    <Tooltip content={`Buscar (${modifier} K)`} side="bottom">
      <IconButton
        aria-label="Buscar telas, ações, produtos e clientes"
        aria-keyshortcuts={shortcut}
        onClick={open}
      >
        <MagnifyingGlass />
      </IconButton>
    </Tooltip>
  );
}
