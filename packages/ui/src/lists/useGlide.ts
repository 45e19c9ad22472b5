import { type RefObject, useLayoutEffect, useRef } from 'react';
import { usePrefersReducedMotion } from '../device/media.ts';
import { motionDurations, motionEasings } from '../motion/motionSettings.ts';

/**
 * Lets the items of a list glide to their new places. Call the function it gives right before they change,
 * while they still stand where the user sees them.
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
