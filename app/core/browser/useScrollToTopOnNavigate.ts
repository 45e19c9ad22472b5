import { useEffect, useEffectEvent } from 'react';
import { useLocation, useNavigationType } from 'react-router';
import { scrollToPlace } from './scrollToPlace.ts';

/**
 * Every new address begins at its top. Going back or forward keeps the place where the page was left,
 * and an address with a hash scrolls to its section.
 */
export function useScrollToTopOnNavigate() {
  const { pathname, hash } = useLocation();
  const navigation = useNavigationType();

  const startAtTop = useEffectEvent((address: string) => {
    if (navigation !== 'POP' && !address.includes('#')) scrollToPlace(0);
  });
  useEffect(() => startAtTop(pathname + hash), [pathname, hash]);
}
