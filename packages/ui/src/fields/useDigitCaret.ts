import { digitsOnly } from '@torvi/contracts';
import { useLayoutEffect, useRef } from 'react';

/**
 * Masks move the characters while one types. What this returns is called with the field when its text
 * changes, and puts the caret back between the same two digits. `from` is the end that keeps its digits.
 */
export function useDigitCaret(from: 'start' | 'end') {
  const caret = useRef<{ input: HTMLInputElement; digits: number }>(null);

  useLayoutEffect(() => {
    if (!caret.current) return;
    const { input, digits } = caret.current;
    caret.current = null;
    const count = digitsOnly(input.value).length;
    const position = positionBehind(from === 'start' ? digits : count - digits, input.value);
    input.setSelectionRange(position, position);
  });

  return (input: HTMLInputElement) => {
    const place = input.selectionStart ?? input.value.length;
    const kept = from === 'start' ? input.value.slice(0, place) : input.value.slice(place);
    caret.current = { input, digits: digitsOnly(kept).length };
  };
}

function positionBehind(digitCount: number, text: string): number {
  if (digitCount >= digitsOnly(text).length) return text.length;
  let position = 0;
  for (let seen = 0; seen < digitCount; position++) {
    if (/\d/.test(text.charAt(position))) seen++;
  }
  return position;
}
