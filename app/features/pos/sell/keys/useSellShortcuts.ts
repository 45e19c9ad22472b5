import { fingerProofMs, isTextEntry } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';
import { isDialogOpen } from '#core/browser/sheets.ts';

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
  const press = useEffectEvent((event: KeyboardEvent) => {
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
    if (event.defaultPrevented || isTextEntry(document.activeElement) || hasModifier) return;
    switch (event.key) {
      case '/':
        return act(onSearch);
      case 'Delete':
        return act(onRemoveLast);
      case '+':
      case '-': {
        const step = event.key === '+' ? 1 : -1;
        if (!isDialogOpen()) return () => onStep(step);
      }
    }
  });

  useEffect(() => {
    let waiting: ReturnType<typeof setTimeout> | undefined;

    function listen(event: KeyboardEvent) {
      clearTimeout(waiting);
      const later = press(event);
      // "+" and "-" may be the start of a code.
      if (later) waiting = setTimeout(later, fingerProofMs);
    }
    // Before anything else on the page hears the key.
    addEventListener('keydown', listen, { capture: true });
    return () => {
      clearTimeout(waiting);
      removeEventListener('keydown', listen, { capture: true });
    };
  }, []);
}
