import { Dialog } from '@base-ui/react/dialog';
import { type MouseEvent, useRef, useState } from 'react';
import { useHotkey } from '../device/useHotkey.ts';
import { useVisibleHeight } from '../device/useVisibleHeight.ts';
import { useScrimAttribute } from '../overlays/useScrimAttribute.ts';
import { CommandPanel, type CommandPanelProps } from './CommandPanel.tsx';
import type { CommandItem } from './commands.ts';

export interface CommandMenuProps
  extends Omit<CommandPanelProps, 'isOpen' | 'onChoose' | 'searchField'> {
  /** Open state, controlled by the caller. Undefined: the menu keeps its own state. */
  open?: boolean | undefined;
  onOpenChange?: ((open: boolean) => void) | undefined;
  /** Opens and closes the menu with Ctrl+K, or ⌘K on Apple devices. On by default. */
  hotkey?: boolean | undefined;
}

/** Shows a search over actions and pages, for users who prefer the keyboard. */
export function CommandMenu({ open, onOpenChange, hotkey = true, ...panel }: CommandMenuProps) {
  const [ownOpen, setOwnOpen] = useState(false);
  const isOpen = open ?? ownOpen;
  const opening = useOpenings(isOpen);
  useScrimAttribute(isOpen);
  const searchField = useRef<HTMLInputElement>(null);
  const visibleHeight = useVisibleHeight();

  function request(next: boolean) {
    setOwnOpen(next);
    onOpenChange?.(next);
  }

  function choose(item: CommandItem) {
    request(false);
    item.onSelect();
  }

  useHotkey(
    'mod+k',
    (event) => {
      event.preventDefault();
      if (!event.repeat) request(!isOpen);
    },
    { enabled: hotkey, allowInInputs: true },
  );

  return (
    <Dialog.Root open={isOpen} onOpenChange={request}>
      <Dialog.Portal>
        <Dialog.Backdrop className="fixed inset-0 z-sheet bg-scrim backdrop-blur-[2px] transition-opacity duration-fast ease-standard data-ending-style:opacity-0 data-starting-style:opacity-0" />
        <Dialog.Popup
          initialFocus={searchField}
          onMouseDown={keepFocusInField}
          // Inert while closed: during the fade-out, a second Enter or click must not choose again.
          inert={!isOpen}
          style={{ maxHeight: `calc(${visibleHeight}px - 12vh - 0.75rem)` }}
          className="command-panel fixed inset-x-3 top-[12vh] z-sheet mx-auto flex max-w-144 flex-col overflow-hidden rounded-3xl border border-line bg-elevated text-ink shadow-float outline-none"
        >
          <Dialog.Title className="sr-only">Paleta de comandos</Dialog.Title>
          <Dialog.Close tabIndex={-1} aria-label="Fechar" className="sr-only" />
          <CommandPanel
            key={opening}
            {...panel}
            isOpen={isOpen}
            searchField={searchField}
            onChoose={choose}
          />
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  );
}

/** Keeps the focus in the search field when something else in the panel is pressed. */
function keepFocusInField(event: MouseEvent) {
  if (!(event.target instanceof HTMLInputElement)) event.preventDefault();
}

/**
 * Counts how often the menu was opened. Used as React key, so that the menu always opens with new state, even while it
 * is still fading out.
 */
function useOpenings(isOpen: boolean): number {
  const [last, setLast] = useState({ isOpen, count: 0 });
  if (last.isOpen !== isOpen) setLast({ isOpen, count: last.count + Number(isOpen) });
  return last.count;
}
