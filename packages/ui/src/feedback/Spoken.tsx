import { useEffect, useState } from 'react';

interface SpokenProps {
  /** Text to announce. Empty: nothing is announced. */
  children: string | false | null | undefined;
  /** Time in milliseconds that the text has to stay the same before it is announced. Skips intermediate values. */
  pauseMs?: number | undefined;
}

/**
 * Time in milliseconds after the last key that counts as a pause in typing. Longer than the usual time between two
 * typed digits, and than the time that a screen reader needs to read out one digit.
 */
export const typingPauseMs = 900;

/**
 * Announces a text to screen readers whenever it changes, without showing it. Has to be rendered before there is a
 * text: screen readers only announce changes of an element that they know.
 */
export function Spoken({ children, pauseMs = 500 }: SpokenProps) {
  const text = children || '';
  const [said, setSaid] = useState('');
  useEffect(() => {
    const timer = setTimeout(() => setSaid(text), pauseMs);
    return () => clearTimeout(timer);
  }, [text, pauseMs]);
  return (
    // An open dialog hides the rest of the page from screen readers, except for elements with an explicit `aria-live`.
    <span role="status" aria-live="polite" className="sr-only">
      {said}
    </span>
  );
}
