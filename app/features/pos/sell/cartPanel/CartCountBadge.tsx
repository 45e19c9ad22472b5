/*
 * Shows the number of pieces in the cart, highlighted above zero. Both hooks share one ref, so
 * they work on the same element, and screen readers hear the singular only for exactly 1.
 */
import { formatQuantity } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { useRef } from 'react';
import { useBounceOnAdd, useFlightTarget } from './useFlightTarget.ts';

export function CartCountBadge({ count }: { count: number }) {
  const badge = useRef<HTMLSpanElement>(null);
  useFlightTarget(badge);
  useBounceOnAdd(badge, 1.35);
  return (
    <span
      ref={badge}
      className={cx(
        'h-6 min-w-6 rounded-full px-1.5 text-center text-caption/6 font-bold tabular-nums transition-colors duration-fast',
        count > 0 ? 'bg-primary text-on-primary' : 'bg-surface-2 text-ink-2',
      )}
    >
      {formatQuantity(count)}
      <span className="sr-only">{count === 1 ? ' peça' : ' peças'}</span>
    </span>
  );
}
