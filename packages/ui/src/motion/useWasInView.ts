import { useCallback, useState } from 'react';

/**
 * Tells whether an element has ever been in view, and returns a callback for its `ref`. Without `waits`, returns
 * true from the start.
 */
export function useWasInView(waits: boolean) {
  const [wasInView, setInView] = useState(!waits);

  const ref = useCallback(
    (element: HTMLElement | null) => {
      if (!element || wasInView) return;
      const onChange = (entries: IntersectionObserverEntry[]) => {
        if (entries.some((entry) => entry.isIntersecting)) setInView(true);
      };
      const observers = [
        new IntersectionObserver(onChange, { rootMargin: '0px 0px -10%' }),
        // The last lines of a page may never get above the bottom 10 % of the window, so an element that is fully
        // visible counts too.
        new IntersectionObserver(onChange, { threshold: 1 }),
      ];
      for (const observer of observers) observer.observe(element);
      return () => {
        for (const observer of observers) observer.disconnect();
      };
    },
    [wasInView],
  );

  return [wasInView, ref] as const;
}
