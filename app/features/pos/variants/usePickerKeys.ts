import { hasModifier, isTextEntry, unlessScanned } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';

/** "G" and then "G" again is "GG" within this time. */
const typingPauseMs = 700;

interface PickerKeys {
  enabled: boolean;
  /** While the search still has the focus, it keeps what is typed: how much is sold. */
  isMeasured: boolean;
  /** Takes from the search what was typed before the code of the question was there. */
  takeTypedAhead: () => { text: string; isAnswer: boolean };
  /** Gets what was typed so far. */
  onType: (text: string) => void;
  /** Enter, where it is not for the control that has the focus. Answers whether it did something. */
  onEnter: () => boolean;
}

/**
 * Sizes are chosen by typing them, and Enter adds the choice, from the moment they are asked for: on a slow device the
 * focus comes later. A barcode reader does neither.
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
    // Before the next key, but not while React draws.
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
      // Two fingers may be as fast as a reader, whose Enter follows at once.
      unlessScanned(() => type(text));
    };
    addEventListener('keydown', listen, { capture: true });
    if (!isMeasured) answerAhead();
    return () => removeEventListener('keydown', listen, { capture: true });
  }, [enabled, isMeasured]);
}

/** A button does what it says; only a value that is chosen already has nothing left to do. */
function isForControl(): boolean {
  const focused = document.activeElement;
  return focused instanceof HTMLButtonElement && focused.getAttribute('aria-checked') !== 'true';
}
