import { useEffect, useEffectEvent } from 'react';
import { useLocation, useNavigationType } from 'react-router';
import { scrollToPlace } from './scrollToPlace.ts';

/**
 * Scrolls to the top of each newly opened page. Does nothing when the user goes back or forward, or when the URL has a
 * hash.
 */
export function useScrollToTopOnNavigate() {
  const { pathname, hash } = useLocation();
  const navigation = useNavigationType();

  const startAtTop = useEffectEvent((address: string) => {
    if (navigation !== 'POP' && !address.includes('#')) scrollToPlace(0);
  });
  useEffect(() => startAtTop(pathname + hash), [pathname, hash]);
}
