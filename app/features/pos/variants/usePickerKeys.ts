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
  needsOnlyMeasure: boolean;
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
  needsOnlyMeasure,
  takeTypedAhead,
  onType,
  onEnter,
}: PickerKeys) {
  const chooseTyped = useEffectEvent(onType);
  const addProduct = useEffectEvent(onEnter);
  const applyTypedAhead = useEffectEvent(() => {
    const { text, isAnswer } = takeTypedAhead();
    if (text === '') return;
    // `onType` renders with `flushSync`, which React doesn't allow inside an effect. A microtask runs after the effect,
    // but before the next key press.
    queueMicrotask(() => {
      chooseTyped(text);
      if (isAnswer) addProduct();
    });
  });

  useEffect(() => {
    if (!enabled) return;
    let lastTyped = { text: '', at: 0 };
    const handleKey = (event: KeyboardEvent) => {
      const { key, timeStamp, defaultPrevented: isOfReader } = event;
      const { activeElement: focused } = document;
      if (key !== 'Enter' && (hasModifier(event) || !/^[\p{L}\d]$/u.test(key))) return;
      if (isTextEntry(focused)) {
        if (needsOnlyMeasure || focused?.closest('[role=dialog]')) return;
        event.preventDefault();
        event.stopPropagation();
      }

      if (key === 'Enter') {
        if (!isOfReader && !isForFocusedButton() && addProduct()) event.preventDefault();
        return;
      }
      const text = timeStamp - lastTyped.at < typingPauseMs ? lastTyped.text + key : key;
      lastTyped = { text, at: timeStamp };
      // Two quick keys may come from a person or from a barcode reader, so this waits briefly to see whether a code
      // follows.
      unlessScanned(() => chooseTyped(text));
    };
    addEventListener('keydown', handleKey, { capture: true });
    if (!needsOnlyMeasure) applyTypedAhead();
    return () => removeEventListener('keydown', handleKey, { capture: true });
  }, [enabled, needsOnlyMeasure]);
}

/**
 * Tells whether the focused button should handle Enter. If the button's value is already chosen, pressing the button
 * would change nothing, so Enter adds the product instead.
 */
function isForFocusedButton(): boolean {
  const focused = document.activeElement;
  return focused instanceof HTMLButtonElement && focused.getAttribute('aria-checked') !== 'true';
}
