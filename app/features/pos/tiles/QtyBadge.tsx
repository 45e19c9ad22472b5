import { formatQuantity } from '@torvi/contracts';
import { cx, motionSprings, usePrefersReducedMotion } from '@torvi/ui';
import { useLayoutEffect, useRef } from 'react';

/** Shows the quantity of a product in the cart. The badge bounces when the quantity changes. */
export function QtyBadge({ qty, className }: { qty: number; className?: string | undefined }) {
  const badge = useRef<HTMLSpanElement>(null);
  const isStill = usePrefersReducedMotion();

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new quantity is what it answers to
  useLayoutEffect(() => {
    if (!isStill) badge.current?.animate({ scale: [0.55, 1] }, motionSprings.bouncy);
  }, [qty]);

  return (
    <span
      ref={badge}
      className={cx(
        'h-6.5 min-w-6.5 rounded-full bg-primary px-1.5 text-center text-label/6.5 font-bold text-on-primary tabular-nums ring-2 ring-surface',
        className,
      )}
    >
      {formatQuantity(qty)}
    </span>
  );
}
