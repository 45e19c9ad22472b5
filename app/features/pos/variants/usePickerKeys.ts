import { isTextEntry, unlessScanned } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';

/** "G" and then "G" again is "GG" within this time. */
const typingPauseMs = 700;

interface PickerKeys {
  enabled: boolean;
  /** Gets what was typed so far. */
  onType: (text: string) => void;
  /** Enter, where it is not for the control that has the focus. Answers whether it did something. */
  onEnter: () => boolean;
}

/** Sizes are chosen by typing them, and Enter adds the choice. A barcode reader does neither. */
export function usePickerKeys({ enabled, onType, onEnter }: PickerKeys) {
  const type = useEffectEvent(onType);
  const enter = useEffectEvent(onEnter);

  useEffect(() => {
    if (!enabled) return;
    let typed = { text: '', at: 0 };
    const listen = (event: KeyboardEvent) => {
      const { key, timeStamp } = event;
      if (isTextEntry(document.activeElement)) return;

      if (key === 'Enter') {
        if (event.defaultPrevented) return;
        // Nor does a key count that was held down since before.
        if (event.repeat || (!isForControl() && enter())) event.preventDefault();
        return;
      }
      const hasModifier = event.ctrlKey || event.altKey || event.metaKey;
      if (hasModifier || !/^[\p{L}\d]$/u.test(key)) return;
      const text = timeStamp - typed.at < typingPauseMs ? typed.text + key : key;
      typed = { text, at: timeStamp };
      // Two fingers may be as fast as a reader, whose Enter follows at once.
      unlessScanned(() => type(text));
    };
    addEventListener('keydown', listen);
    return () => removeEventListener('keydown', listen);
  }, [enabled]);
}

/** A button does what it says; only a value that is chosen already has nothing left to do. */
function isForControl(): boolean {
  const focused = document.activeElement;
  return focused instanceof HTMLButtonElement && focused.getAttribute('aria-checked') !== 'true';
}
