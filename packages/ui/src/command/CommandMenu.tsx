import { Dialog } from '@base-ui/react/dialog';
import { type MouseEvent, useRef, useState } from 'react';
import { useHotkey } from '../device/useHotkey.ts';
import { useVisibleHeight } from '../device/useVisibleHeight.ts';
import { useScrim } from '../overlays/useScrim.ts';
import { CommandPanel, type CommandPanelProps } from './CommandPanel.tsx';
import type { CommandItem } from './commands.ts';

export interface CommandMenuProps
  extends Omit<CommandPanelProps, 'isOpen' | 'onChoose' | 'searchField'> {
  /** With `open` the caller owns the state; without it the menu does. */
  open?: boolean | undefined;
  /** Told of every request to open or close. */
  onOpenChange?: ((open: boolean) => void) | undefined;
  /** Ctrl+K, or ⌘K, opens and closes the menu from anywhere. */
  hotkey?: boolean | undefined;
}

/** A search over actions and places, for people who would rather type than look for a button. */
export function CommandMenu({ open, onOpenChange, hotkey = true, ...panel }: CommandMenuProps) {
  const [ownOpen, setOwnOpen] = useState(false);
  const isOpen = open ?? ownOpen;
  const opening = useOpenings(isOpen);
  useScrim(isOpen);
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
          // A second Enter or click must not choose again while the panel fades out.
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

/** Whatever is pressed in the panel, one can go on typing. */
function keepFocusInField(event: MouseEvent) {
  if (!(event.target instanceof HTMLInputElement)) event.preventDefault();
}

/** Numbers the openings: each starts afresh, even while the last one still fades out. */
function useOpenings(isOpen: boolean): number {
  const [last, setLast] = useState({ isOpen, count: 0 });
  if (last.isOpen !== isOpen) setLast({ isOpen, count: last.count + Number(isOpen) });
  return last.count;
}
