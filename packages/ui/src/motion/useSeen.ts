import { useCallback, useState } from 'react';

/** Whether the element that takes the ref has come into view yet. Without `waits` it counts as seen. */
export function useSeen(waits: boolean) {
  const [isSeen, setSeen] = useState(!waits);

  const ref = useCallback(
    (element: HTMLElement | null) => {
      if (!element || isSeen) return;
      const onChange = (entries: IntersectionObserverEntry[]) => {
        if (entries.some((entry) => entry.isIntersecting)) setSeen(true);
      };
      const observers = [
        new IntersectionObserver(onChange, { rootMargin: '0px 0px -10%' }),
        // The last lines of a page may never get that high.
        new IntersectionObserver(onChange, { threshold: 1 }),
      ];
      for (const observer of observers) observer.observe(element);
      return () => {
        for (const observer of observers) observer.disconnect();
      };
    },
    [isSeen],
  );

  return [isSeen, ref] as const;
}
