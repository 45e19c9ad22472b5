import { useEffect } from 'react';
import { useLocation } from 'react-router';
import { scrollToSection } from './scrollToSection.ts';

/** Scrolls to the section that the URL's hash names, shortly after the page was rendered. */
export function useScrollToHash(enabled = true) {
  const { hash, key } = useLocation();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same link may be followed again.
  useEffect(() => {
    const id = sectionOfHash(hash);
    if (!enabled || !id) return;
    const timer = setTimeout(() => scrollToSection(id, 1800), 150);
    return () => clearTimeout(timer);
  }, [enabled, hash, key]);
}

/**
 * Returns the section id in a URL's hash. Undefined: the hash can't be decoded, for example because the URL was cut
 * off.
 */
export function sectionOfHash(hash: string): string | undefined {
  try {
    return decodeURIComponent(hash.slice(1));
  } catch {
    return undefined;
  }
}
