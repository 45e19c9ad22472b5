import { type ReactNode, useEffect, useRef } from 'react';

/**
 * Fades the left or right edge of a scrolling row if there is more to see on that side. The child must be the element
 * that scrolls.
 */
export function FadingEdges({ children }: { children: ReactNode }) {
  const box = useRef<HTMLDivElement>(null);

  useEffect(() => {
    const row = box.current?.firstElementChild;
    if (!row) return;
    const measure = () => {
      const rest = row.scrollWidth - row.clientWidth - row.scrollLeft;
      box.current?.toggleAttribute('data-more-before', row.scrollLeft > 2);
      box.current?.toggleAttribute('data-more-after', rest > 2);
    };
    row.addEventListener('scroll', measure, { passive: true });
    const observer = new ResizeObserver(measure);
    observer.observe(row);
    // Added or removed items don't resize the row, so `ResizeObserver` doesn't report them.
    const items = new MutationObserver(measure);
    items.observe(row, { childList: true });
    return () => {
      row.removeEventListener('scroll', measure);
      observer.disconnect();
      items.disconnect();
    };
  }, []);

  return (
    <div
      ref={box}
      className="[mask-image:linear-gradient(90deg,var(--before),#000_28px,#000_calc(100%-40px),var(--after))] [--after:#000] [--before:#000] data-more-after:[--after:transparent] data-more-before:[--before:transparent]"
    >
      {children}
    </div>
  );
}
