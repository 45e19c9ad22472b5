import { scrollBehavior } from '@torvi/ui';

/**
 * Scrolls smoothly to the element with this id, and outlines the element for a moment. Does nothing if there is none.
 */
export function scrollToSection(id: string, ringMs = 1600) {
  const section = document.getElementById(id);
  if (!section) return;
  section.scrollIntoView({ behavior: scrollBehavior(), block: 'start' });

  const ring = '2px solid color-mix(in srgb, var(--color-primary) 40%, transparent)';
  section.animate({ outline: [ring, ring] }, ringMs);
}
