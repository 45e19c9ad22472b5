import { useState } from 'react';
import { formatQtyInput, parseQty } from './quantities.ts';

/**
 * The text of a field for a quantity. It stays as typed for as long as it reads as the value: "1," and
 * "1,50" are not rewritten under the fingers. `settle`, for when the field is left, shows what was understood.
 * `read` is for fields that take the text as something else than the plain quantity.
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
