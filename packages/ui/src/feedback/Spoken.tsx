import { useEffect, useState } from 'react';

interface SpokenProps {
  /** Nothing is said while there is none. */
  children: string | false | null | undefined;
  /** How long it has to stand still: it says what came out, not each step on the way. */
  pauseMs?: number | undefined;
}

/** Longer than the way from one digit to the next, and than screen readers take to read the last one. */
export const typingPauseMs = 900;

/**
 * Tells those who can't see it what the screen answers. It has to be there before there is something to say, and
 * says the same text once.
 */
export function Spoken({ children, pauseMs = 500 }: SpokenProps) {
  const text = children || '';
  const [said, setSaid] = useState('');
  useEffect(() => {
    const timer = setTimeout(() => setSaid(text), pauseMs);
    return () => clearTimeout(timer);
  }, [text, pauseMs]);
  return (
    // Named as live, it is heard over an open dialog too, which hides all else.
    <span role="status" aria-live="polite" className="sr-only">
      {said}
    </span>
  );
}
