import { useEffectEvent, useLayoutEffect, useRef } from 'react';
import { usePrefersReducedMotion } from '../device/media.ts';
import { cx } from '../lib/cx.ts';
import { useSeen } from '../motion/useSeen.ts';
import { animateNumber } from './animateNumber.ts';
import { type FigureFormat, formatFigure } from './formatFigure.ts';

interface AnimatedNumberProps {
  value: number;
  /** `money` takes cents. */
  format?: FigureFormat | undefined;
  decimals?: number | undefined;
  /** Where the first count starts. */
  from?: number | undefined;
  /** In seconds. */
  duration?: number | undefined;
  /** Waits until the number is on screen. */
  startOnView?: boolean | undefined;
  className?: string | undefined;
}

/** A figure that counts to its value. */
export function AnimatedNumber({
  value,
  format = 'integer',
  decimals,
  from = 0,
  duration = 0.9,
  startOnView = true,
  className,
}: AnimatedNumberProps) {
  const isStill = usePrefersReducedMotion();
  const counter = useRef<HTMLSpanElement>(null);
  const shown = useRef(from);
  const [isSeen, place] = useSeen(startOnView);

  // Straight into the page: rendering at every frame would keep a slow phone busy.
  const show = useEffectEvent((number: number) => {
    shown.current = number;
    const text = formatFigure(number, format, decimals);
    if (counter.current && counter.current.textContent !== text) counter.current.textContent = text;
  });

  useLayoutEffect(() => {
    if (isStill) return show(value);
    if (isSeen && shown.current !== value) {
      return animateNumber(shown.current, value, duration, show);
    }
  }, [value, isStill, isSeen, duration]);

  // After every render, as the format may have changed: amounts are hidden that way.
  useLayoutEffect(() => show(shown.current));

  // Large figures stand so close that the last one reaches out of the text's own width.
  const text = 'cut col-start-1 row-start-1 pr-[0.03em]';
  return (
    <span ref={place} className={cx('k:inline-grid k:max-w-full', className)}>
      <span ref={counter} aria-hidden="true" className={cx(text, 'print:hidden')} />
      {/* Read aloud and printed. On screen it keeps the room that the final number needs. */}
      <span className={cx(text, 'opacity-0 select-none print:opacity-100')}>
        {formatFigure(value, format, decimals)}
      </span>
    </span>
  );
}
