import { isTextEntry } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';
import { isDialogOpen } from '../../shared/isDialogOpen.ts';

/** Keys closer together than this come from a barcode reader. */
const readerPauseMs = 50;
/** How long "+" and "-" wait for the next key, which would make them the start of a code. */
const settleMs = 80;

interface SellShortcuts {
  onSearch: () => void;
  onCustomer: () => void;
  onDiscount: () => void;
  onCharge: () => void;
  onRemoveLast: () => void;
  /** More or less of the last line. */
  onStep: (step: 1 | -1) => void;
}

/** The keys of the selling screen. An open dialog keeps them to itself. */
export function useSellShortcuts(shortcuts: SellShortcuts) {
  const press = useEffectEvent((event: KeyboardEvent, isAlone: boolean) => {
    const { onSearch, onCustomer, onDiscount, onCharge, onRemoveLast, onStep } = shortcuts;
    const hasModifier = event.ctrlKey || event.altKey || event.metaKey;
    const act = (action: () => void) => {
      event.preventDefault();
      if (!isDialogOpen()) action();
    };

    switch (event.key) {
      case 'F2':
        return act(onSearch);
      case 'F4':
        return act(onCustomer);
      case 'F6':
        return act(onDiscount);
      case 'F8':
        return act(onCharge);
    }
    if (isTextEntry(document.activeElement) || hasModifier) return;
    switch (event.key) {
      case '/':
        // Consumed within a reader's code too: elsewhere this key opens the command palette.
        return act(() => isAlone && onSearch());
      case 'Delete':
        return act(onRemoveLast);
      case '+':
      case '-': {
        const step = event.key === '+' ? 1 : -1;
        if (isAlone && !isDialogOpen()) return () => onStep(step);
      }
    }
  });

  useEffect(() => {
    let lastKeyAt = Number.NEGATIVE_INFINITY;
    let waiting: ReturnType<typeof setTimeout> | undefined;

    function listen(event: KeyboardEvent) {
      clearTimeout(waiting);
      const isAlone = event.timeStamp - lastKeyAt > readerPauseMs;
      lastKeyAt = event.timeStamp;
      const later = press(event, isAlone);
      if (later) waiting = setTimeout(later, settleMs);
    }
    // Before anything else on the page hears the key.
    addEventListener('keydown', listen, { capture: true });
    return () => {
      clearTimeout(waiting);
      removeEventListener('keydown', listen, { capture: true });
    };
  }, []);
}
