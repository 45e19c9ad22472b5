import { useEffect } from 'react';
import { useLocation } from 'react-router';
import { scrollToSection } from './scrollToSection.ts';

/** Opens a page at the section that its address names, once the page had a moment to draw itself. */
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

/** People cut and mistype addresses: what cannot be decoded names no section. */
export function sectionOfHash(hash: string): string | undefined {
  try {
    return decodeURIComponent(hash.slice(1));
  } catch {
    return undefined;
  }
}
