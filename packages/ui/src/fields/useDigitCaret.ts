import { digitsOnly } from '@torvi/contracts';
import { useLayoutEffect, useRef } from 'react';

type TextField = HTMLInputElement | HTMLTextAreaElement;

/**
 * Keeps the caret between the same two digits when an input mask reformats the text. Returns a function to call with
 * the field whenever its text changes. `from`: side from which digits are counted. `read`: extracts the digits of a
 * text.
 */
export function useDigitCaret(from: 'start' | 'end', read: (text: string) => string = digitsOnly) {
  const caret = useRef<{ input: TextField; digits: number }>(null);

  useLayoutEffect(() => {
    if (!caret.current) return;
    const { input, digits } = caret.current;
    caret.current = null;
    const count = read(input.value).length;
    const position = positionBehind(from === 'start' ? digits : count - digits, input.value, read);
    input.setSelectionRange(position, position);
  });

  return (input: TextField) => {
    const place = input.selectionStart ?? input.value.length;
    const kept = from === 'start' ? input.value.slice(0, place) : input.value.slice(place);
    caret.current = { input, digits: read(kept).length };
  };
}

function positionBehind(digitCount: number, text: string, read: (text: string) => string): number {
  if (digitCount >= read(text).length) return text.length;
  let position = 0;
  while (read(text.slice(0, position)).length < digitCount) position++;
  return position;
}
