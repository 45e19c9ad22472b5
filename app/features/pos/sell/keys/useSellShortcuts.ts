import { hasModifier, isTextEntry, unlessScanned } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';
import { isDialogOpen } from '#core/browser/sheets.ts';

interface SellShortcuts {
  onSearch: () => void;
  onCustomer: () => void;
  onDiscount: () => void;
  onCharge: () => void;
  onRemoveLast: () => void;
  /** Increases or decreases the quantity of the last line. */
  onStep: (step: 1 | -1) => void;
}

/** Handles the keyboard shortcuts of the selling screen. They do nothing while a dialog is open. */
export function useSellShortcuts(shortcuts: SellShortcuts) {
  const press = useEffectEvent((event: KeyboardEvent) => {
    const { onSearch, onCustomer, onDiscount, onCharge, onRemoveLast, onStep } = shortcuts;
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
    if (event.repeat || event.defaultPrevented || hasModifier(event)) return;
    if (isTextEntry(document.activeElement)) return;
    switch (event.key) {
      case '/':
        return act(onSearch);
      case 'Delete':
        return act(onRemoveLast);
      case '+':
      case '-': {
        const step = event.key === '+' ? 1 : -1;
        if (!isDialogOpen()) unlessScanned(() => onStep(step));
      }
    }
  });

  useEffect(() => {
    const listen = (event: KeyboardEvent) => press(event);
    // With `capture`, this handler runs before the other key handlers of the page.
    addEventListener('keydown', listen, { capture: true });
    return () => removeEventListener('keydown', listen, { capture: true });
  }, []);
}
