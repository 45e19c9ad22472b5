import { type RefObject, useLayoutEffect, useRef } from 'react';
import { usePrefersReducedMotion } from '../device/media.ts';
import { motionDurations, motionEasings } from '../motion/motionSettings.ts';

/**
 * Animates the items of a list from their old to their new positions. Returns a function to call right before the order
 * changes, which records the old positions.
 */
export function useGlide(list: RefObject<HTMLElement | null>): () => void {
  const before = useRef<Map<Element, number>>(null);
  const isStill = usePrefersReducedMotion();
  const topOf = (item: Element) => item.getBoundingClientRect().top + scrollY;

  useLayoutEffect(() => {
    const tops = before.current;
    before.current = null;
    if (!tops || !list.current) return;

    for (const item of list.current.children) {
      const from = tops.get(item);
      if (from === undefined) continue;
      for (const earlier of item.getAnimations()) earlier.cancel();
      const way = from - topOf(item);
      if (Math.abs(way) < 1) continue;
      if (item.contains(document.activeElement)) item.scrollIntoView({ block: 'nearest' });
      if (isStill) continue;
      item.animate(
        { transform: [`translateY(${way}px)`, 'none'] },
        { duration: motionDurations.base, easing: motionEasings.snappy },
      );
    }
  });

  return () => {
    before.current = new Map(
      Array.from(list.current?.children ?? [], (item) => [item, topOf(item)]),
    );
  };
}
