import { hasModifier, isTextEntry, useHotkey } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';
import { isDialogOpen } from '#core/browser/sheets.ts';
import { pressMainButton } from './paymentButtons.ts';

/**
 * Handles the keys of the payment screen: 1 to 9 choose a method, Ctrl + Enter and F8 complete the payment.
 *
 * `pickAt` gets the position of the method, from 0. It returns false if there is no method at this position.
 */
export function usePaymentKeys(pickAt: (position: number) => boolean) {
  function conclude(event: KeyboardEvent) {
    event.preventDefault();
    // F8 also opens this screen from the selling screen. If the key is held down, it must not complete the sale too.
    if (!event.repeat && !isDialogOpen()) pressMainButton();
  }
  useHotkey('mod+enter', conclude, { allowInInputs: true });
  useHotkey('f8', conclude, { allowInInputs: true });

  const pick = useEffectEvent((event: KeyboardEvent) => {
    if (event.repeat || event.defaultPrevented || hasModifier(event)) return;
    if (!/^[1-9]$/.test(event.key)) return;
    if (isTextEntry(document.activeElement) || isDialogOpen()) return;
    // Without `preventDefault`, the digit would be typed into a field that has just received the focus.
    if (pickAt(Number(event.key) - 1)) event.preventDefault();
  });
  useEffect(() => {
    const listen = (event: KeyboardEvent) => pick(event);
    addEventListener('keydown', listen);
    return () => removeEventListener('keydown', listen);
  }, []);
}
