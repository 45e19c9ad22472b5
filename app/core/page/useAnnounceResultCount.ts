import { countLabel } from '@torvi/contracts';
import { announceToScreenReader } from '@torvi/ui';
import { useEffect, useRef } from 'react';
import { msUntilTypingPause } from '../browser/typing.ts';

/** After the last letter. */
const typingPauseMs = 600;
/** What was found before is shown first, and soon corrected. */
const answerPauseMs = 200;

/**
 * Tells who can't see it how much a search or filter has found: once for each, and nothing of what a page opens with.
 * `asked` tells one question from another, and is not known before a first answer. While the next one is on its way,
 * there is no `count`.
 */
export function useAnnounceResultCount(asked: string | undefined, count: number | undefined) {
  /** The question whose answer is known already; null while that of another one is not. */
  const answered = useRef<string | null | undefined>(asked);
  useEffect(() => {
    if (asked === undefined || asked === answered.current) return;
    const isOpening = answered.current === undefined;
    answered.current = isOpening ? asked : null;
    if (isOpening || count === undefined) return;
    const text = count === 0 ? 'Nada encontrado' : countLabel(count, 'resultado', 'resultados');
    let pause = setTimeout(tell, answerPauseMs);
    function tell() {
      const restMs = msUntilTypingPause(typingPauseMs);
      if (restMs > 0) {
        pause = setTimeout(tell, restMs);
      } else {
        answered.current = asked;
        announceToScreenReader(text);
      }
    }
    return () => clearTimeout(pause);
  }, [asked, count]);
}
