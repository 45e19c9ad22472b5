import { countLabel } from '@torvi/contracts';
import { announceToScreenReader } from '@torvi/ui';
import { useEffect, useRef } from 'react';
import { msUntilTypingPause } from '../browser/typing.ts';

/** Time without typing before a count is announced, in milliseconds. */
const typingPauseMs = 600;
/** Delay before a count is announced, in milliseconds. A count from the cache may be corrected in that time. */
const answerPauseMs = 200;

/**
 * Announces to screen readers how many results a search or filter has found, once for each search. The list that a page
 * opens with isn't announced.
 *
 * `asked`: text that identifies the search. Undefined: the list hasn't loaded yet. `count`: number of results.
 * Undefined: a search is running. `isSimilar`: whether the results have only similar words.
 */
export function useAnnounceResultCount(
  asked: string | undefined,
  count: number | undefined,
  isSimilar = false,
) {
  /** Search whose result was announced last. Null: the result of a newer search hasn't been announced yet. */
  const answered = useRef<string | null | undefined>(asked);
  useEffect(() => {
    if (asked === undefined || asked === answered.current) return;
    const isOpening = answered.current === undefined;
    answered.current = isOpening ? asked : null;
    if (isOpening || count === undefined) return;
    const found = isSimilar
      ? countLabel(count, 'resultado parecido', 'resultados parecidos')
      : countLabel(count, 'resultado', 'resultados');
    const text = count === 0 ? 'Nada encontrado' : found;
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
  }, [asked, count, isSimilar]);
}
