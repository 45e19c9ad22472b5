import { useState } from 'react';
import { formatQtyInput, parseQty } from './quantities.ts';

/**
 * Manages the text of a quantity field. While the text still equals the current value, it isn't reformatted, so that
 * users can type "1," or "1,50". Call `settle` when the user leaves the field, to show the value in the usual format
 * again. `read` parses the text.
 */
export function useQtyText(value: number | null, read = parseQty) {
  const [text, setText] = useState(() => formatQtyInput(value));
  const [compared, setCompared] = useState<number | null | undefined>(value);

  if (compared !== value) {
    setCompared(value);
    if (compared === undefined || read(text) !== value) setText(formatQtyInput(value));
  }
  return { text, setText, settle: () => setCompared(undefined) };
}
