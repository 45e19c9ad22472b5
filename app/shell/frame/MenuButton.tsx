import { Avatar } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useShellStore } from './useShellStore.ts';

/** Shows the store's logo in the header of narrow layouts, as the button that opens the menu. */
export function MenuButton() {
  const { company } = useMe();
  const menuOpen = useShellStore((shell) => shell.menuOpen);
  const setMenuOpen = useShellStore((shell) => shell.setMenuOpen);
  return (
    <button
      type="button"
      aria-label="Abrir menu"
      aria-haspopup="dialog"
      aria-expanded={menuOpen}
      onClick={() => setMenuOpen(true)}
      className="touch-area mx-2 rounded-full"
    >
      <Avatar name={company.name} src={company.logoUrl} size={32} />
    </button>
  );
}
