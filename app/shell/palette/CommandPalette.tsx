import { useQueryClient } from '@tanstack/react-query';
import { toast, useHotkey } from '@torvi/ui';
import { useEffect, useState } from 'react';
import { useLocation, useMatch } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { whenSettled } from '#core/query/whenSettled.ts';
import { useShellStore } from '../frame/useShellStore.ts';
import type { PaletteMenu } from './PaletteMenu.tsx';

/**
 * Manages the command palette, which searches the whole app. Its keyboard shortcuts work from the start; its code is
 * loaded later.
 */
export function CommandPalette() {
  const isOpen = useShellStore((shell) => shell.paletteOpen);
  const setOpen = useShellStore((shell) => shell.setPaletteOpen);
  const { pathname } = useLocation();
  // On the sales screen, the "/" key opens the product search instead.
  const hasSlashKey = useMatch(`${paths.sell}/*`) === null;
  const cache = useQueryClient();
  const [Menu, setMenu] = useState<typeof PaletteMenu>();

  useHotkey(
    'mod+k',
    (event) => {
      event.preventDefault();
      if (!event.repeat) setOpen(!isOpen);
    },
    { allowInInputs: true },
  );
  useHotkey(
    '/',
    (event) => {
      event.preventDefault();
      setOpen(true);
    },
    { enabled: hasSlashKey },
  );
  useEffect(() => {
    if (Menu) return undefined;
    const load = async () => {
      const { PaletteMenu } = await import('./PaletteMenu.tsx');
      setMenu(() => PaletteMenu);
    };
    // If this early attempt fails, the code is loaded when the user opens the palette.
    if (!isOpen) return whenSettled(cache, () => load().catch(() => {}));
    load().catch(() => {
      setOpen(false);
      toast.error('Não foi possível abrir a busca. Verifique sua internet.');
    });
    return undefined;
  }, [Menu, isOpen, setOpen, cache]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: leaving a page, also by the back button, closes the palette
  useEffect(() => () => setOpen(false), [pathname, setOpen]);

  return Menu && <Menu hasSlashKey={hasSlashKey} />;
}
