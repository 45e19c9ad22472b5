import { type RefObject, useLayoutEffect, useRef } from 'react';
import { usePrefersReducedMotion } from '../device/media.ts';
import { cx } from '../lib/cx.ts';
import { motionSprings } from './motionSettings.ts';

interface SlidingHighlightProps {
  /** A ref of the control, in which the highlight remembers the option it was last on. */
  lastOption: RefObject<HTMLElement | null>;
  className: string;
}

/**
 * The shape behind the chosen option of a control. Draw it inside that option, which must be `relative`:
 * it slides there from the one chosen before. The group is `isolate` and its labels are `z-2`, so that
 * it passes behind them.
 */
export function SlidingHighlight({ lastOption, className }: SlidingHighlightProps) {
  const shape = useRef<HTMLSpanElement>(null);
  const isStill = usePrefersReducedMotion();

  useLayoutEffect(() => {
    const to = shape.current?.parentElement;
    const from = lastOption.current;
    if (!to || from === to) return;

    lastOption.current = to;
    // An option that has gone, or a group that is hidden, has no width to start from.
    if (isStill || !from?.offsetWidth) return;
    const way = `translate(${from.offsetLeft - to.offsetLeft}px, ${from.offsetTop - to.offsetTop}px)`;
    const size = `scale(${from.offsetWidth / to.offsetWidth}, ${from.offsetHeight / to.offsetHeight})`;
    shape.current?.animate({ transform: [`${way} ${size}`, 'none'] }, motionSprings.snappy);
  }, [lastOption, isStill]);

  return (
    <span
      ref={shape}
      aria-hidden="true"
      className={cx('absolute inset-0 z-1 origin-top-left', className)}
    />
  );
}
