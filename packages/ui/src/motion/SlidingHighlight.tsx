import { type RefObject, useLayoutEffect, useRef } from 'react';
import { usePrefersReducedMotion } from '../device/media.ts';
import { cx } from '../lib/cx.ts';
import { motionSprings } from './motionSettings.ts';

interface SlidingHighlightProps {
  /** Ref owned by the control, in which the highlight remembers the previously chosen option. */
  lastOption: RefObject<HTMLElement | null>;
  className: string;
}

/**
 * Shows the shape that marks the chosen option of a control, and slides it there from the previous option. Render it
 * inside the chosen option, which has to be `relative`. For the shape to pass behind the labels, the group needs the
 * class `isolate` and the labels `z-2`.
 */
export function SlidingHighlight({ lastOption, className }: SlidingHighlightProps) {
  const shape = useRef<HTMLSpanElement>(null);
  const isStill = usePrefersReducedMotion();

  useLayoutEffect(() => {
    const to = shape.current?.parentElement;
    const from = lastOption.current;
    if (!to || from === to) return;

    lastOption.current = to;
    // An option that was removed or is hidden has no width, so there is no position to start from.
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
