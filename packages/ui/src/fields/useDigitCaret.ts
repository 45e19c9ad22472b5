import { digitsOnly } from '@torvi/contracts';
import { useLayoutEffect, useRef } from 'react';

type TextField = HTMLInputElement | HTMLTextAreaElement;

/**
 * Masks move the characters while one types. What this returns is called with the field when its text
 * changes, and puts the caret back between the same two digits. `from` is the end that keeps its digits,
 * `read` says what counts as one.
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
