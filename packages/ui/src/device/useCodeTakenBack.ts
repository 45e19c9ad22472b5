import { useRef } from 'react';
import { isReaderEnter, isReaderKey } from './barcodeReader.ts';

/**
 * `onKeyDown` of a field for an amount or a quantity. A barcode is neither: once a reader has typed it there, the
 * field gets back the value that it had before.
 */
export function useCodeTakenBack<Value>(value: Value, putBack: (before: Value) => void) {
  /** The value before the last key that a finger may have pressed. */
  const before = useRef(value);
  return () => {
    if (!isReaderKey()) before.current = value;
    else if (isReaderEnter() && value !== before.current) putBack(before.current);
  };
}
