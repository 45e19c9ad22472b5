import { hasModifier, isTextEntry, useHotkey } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';
import { isDialogOpen } from '#core/browser/sheets.ts';
import { pressMainButton } from './paymentButtons.ts';

/** `pickAt` gets the digits 1 to 9, as positions from 0, and tells whether there was something to pick. */
export function usePaymentKeys(pickAt: (position: number) => boolean) {
  function conclude(event: KeyboardEvent) {
    event.preventDefault();
    // F8 also leads here from the counter: held down, it must not go on to conclude.
    if (!event.repeat && !isDialogOpen()) pressMainButton();
  }
  useHotkey('mod+enter', conclude, { allowInInputs: true });
  useHotkey('f8', conclude, { allowInInputs: true });

  const pick = useEffectEvent((event: KeyboardEvent) => {
    if (event.repeat || event.defaultPrevented || hasModifier(event)) return;
    if (!/^[1-9]$/.test(event.key)) return;
    if (isTextEntry(document.activeElement) || isDialogOpen()) return;
    // Otherwise the digit would be typed into the field that takes the focus now.
    if (pickAt(Number(event.key) - 1)) event.preventDefault();
  });
  useEffect(() => {
    const listen = (event: KeyboardEvent) => pick(event);
    addEventListener('keydown', listen);
    return () => removeEventListener('keydown', listen);
  }, []);
}
