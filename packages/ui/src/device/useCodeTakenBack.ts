import { type KeyboardEvent, useLayoutEffect, useRef } from 'react';
import { isToBeReplaced, letTypingReplace } from '../fields/replacedByTyping.ts';
import { isReaderEnter, isReaderKey } from './barcodeReader.ts';

/**
 * `onKeyDown` of a field for an amount or a quantity. A barcode is neither: once a reader has typed it there, the
 * field gets back the value that it had before. If typing was to replace that, it still does.
 */
export function useCodeTakenBack<Value>(value: Value, putBack: (before: Value) => void) {
  /** The value before the last key that a finger may have pressed. */
  const before = useRef({ value, isToBeReplaced: false });
  const restored = useRef<HTMLInputElement>(null);

  // Only now the field shows the old value again.
  useLayoutEffect(() => {
    if (restored.current) letTypingReplace(restored.current);
    restored.current = null;
  });

  return ({ currentTarget: field }: KeyboardEvent<HTMLInputElement>) => {
    if (!isReaderKey()) {
      before.current = { value, isToBeReplaced: isToBeReplaced(field) };
    } else if (isReaderEnter() && value !== before.current.value) {
      if (before.current.isToBeReplaced) restored.current = field;
      putBack(before.current.value);
    }
  };
}
