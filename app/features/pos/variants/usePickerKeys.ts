import { hasModifier, isTextEntry, unlessScanned } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';

/** Maximum time in milliseconds between two keys that belong together: "G" and then "G" mean the size "GG". */
const typingPauseMs = 700;

interface PickerKeys {
  enabled: boolean;
  /**
   * Whether only the weight or measure is still missing. Digits typed in the search field then stay there, until
   * `forwardToQuantityField` moves them.
   */
  isMeasured: boolean;
  /** Returns what was typed in the search field before the picker was loaded, and clears that field. */
  takeTypedAhead: () => { text: string; isAnswer: boolean };
  /** Called with the text typed so far. */
  onType: (text: string) => void;
  /**
   * Called when Enter is pressed, unless the focused control handles the key. Returns whether the product was added.
   */
  onEnter: () => boolean;
}

/**
 * Lets the user choose a size by typing it, and add the product with Enter. This works as soon as the picker is
 * requested, even if the focus comes later. Keys from barcode scanners are ignored.
 */
export function usePickerKeys({
  enabled,
  isMeasured,
  takeTypedAhead,
  onType,
  onEnter,
}: PickerKeys) {
  const type = useEffectEvent(onType);
  const enter = useEffectEvent(onEnter);
  const answerAhead = useEffectEvent(() => {
    const { text, isAnswer } = takeTypedAhead();
    if (text === '') return;
    // `onType` renders with `flushSync`, which React doesn't allow inside an effect. A microtask runs after the effect,
    // but before the next key press.
    queueMicrotask(() => {
      type(text);
      if (isAnswer) enter();
    });
  });

  useEffect(() => {
    if (!enabled) return;
    let typed = { text: '', at: 0 };
    const listen = (event: KeyboardEvent) => {
      const { key, timeStamp, defaultPrevented: isReaders } = event;
      const { activeElement: focused } = document;
      if (key !== 'Enter' && (hasModifier(event) || !/^[\p{L}\d]$/u.test(key))) return;
      if (isTextEntry(focused)) {
        if (isMeasured || focused?.closest('[role=dialog]')) return;
        event.preventDefault();
        event.stopPropagation();
      }

      if (key === 'Enter') {
        if (!isReaders && !isForControl() && enter()) event.preventDefault();
        return;
      }
      const text = timeStamp - typed.at < typingPauseMs ? typed.text + key : key;
      typed = { text, at: timeStamp };
      // Two quick keys may come from a person or from a barcode reader, so this waits briefly to see whether a code
      // follows.
      unlessScanned(() => type(text));
    };
    addEventListener('keydown', listen, { capture: true });
    if (!isMeasured) answerAhead();
    return () => removeEventListener('keydown', listen, { capture: true });
  }, [enabled, isMeasured]);
}

/**
 * Tells whether the focused button should handle Enter. If the button's value is already chosen, pressing the button
 * would change nothing, so Enter adds the product instead.
 */
function isForControl(): boolean {
  const focused = document.activeElement;
  return focused instanceof HTMLButtonElement && focused.getAttribute('aria-checked') !== 'true';
}
