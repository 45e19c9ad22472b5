import { type RefObject, useEffect } from 'react';
import { scrollToPlace } from '#core/browser/scrollToPlace.ts';
import { sectionOfHash } from '#core/browser/useScrollToHash.ts';

/** Scrolls to the section in the URL when the page opens, even if the browser remembers another scroll position. */
export function useStartAtHash() {
  useEffect(() => {
    const section = document.getElementById(sectionOfHash(location.hash) ?? '');
    if (!section) return;
    section.scrollIntoView({ behavior: 'instant' });
    scrollToPlace(scrollY);
  }, []);
}

export function useLightThemeForPrint(page: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const lighten = () => page.current?.setAttribute('data-theme', 'light');
    const restore = () => page.current?.removeAttribute('data-theme');
    addEventListener('beforeprint', lighten);
    addEventListener('afterprint', restore);
    return () => {
      removeEventListener('beforeprint', lighten);
      removeEventListener('afterprint', restore);
    };
  }, [page]);
}
