import { useEffectEvent, useLayoutEffect, useRef } from 'react';
import { usePrefersReducedMotion } from '../device/media.ts';
import { cx } from '../lib/cx.ts';
import { useWasInView } from '../motion/useWasInView.ts';
import { animateNumber } from './animateNumber.ts';
import { type FigureFormat, formatFigure } from './formatFigure.ts';

interface AnimatedNumberProps {
  value: number;
  /** Format of the number. `money` expects cents. */
  format?: FigureFormat | undefined;
  decimals?: number | undefined;
  /** Number at which the first animation starts. */
  from?: number | undefined;
  /** Duration of the animation in seconds. */
  duration?: number | undefined;
  startOnView?: boolean | undefined;
  className?: string | undefined;
}

/** Shows a number that counts up or down to each new value. */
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
  const [wasInView, place] = useWasInView(startOnView);

  // Written directly into the DOM, since rendering every frame would be too slow on weak phones.
  const show = useEffectEvent((number: number) => {
    shown.current = number;
    const text = formatFigure(number, format, decimals);
    if (counter.current && counter.current.textContent !== text) counter.current.textContent = text;
  });

  useLayoutEffect(() => {
    if (isStill) return show(value);
    if (wasInView && shown.current !== value) {
      return animateNumber(shown.current, value, duration, show);
    }
  }, [value, isStill, wasInView, duration]);

  // Runs after every render, because `format` may have changed, for example to hide an amount.
  useLayoutEffect(() => show(shown.current));

  // The padding makes room for the last digit: the tight letter spacing of large numbers lets it stick out of its box.
  const text = 'cut col-start-1 row-start-1 pr-[0.03em]';
  return (
    <span ref={place} className={cx('k:inline-grid k:max-w-full', className)}>
      <span ref={counter} aria-hidden="true" className={cx(text, 'print:hidden')} />
      {/* Final number, for screen readers and print. On screen it is invisible and only reserves the width. */}
      <span className={cx(text, 'opacity-0 select-none print:opacity-100')}>
        {formatFigure(value, format, decimals)}
      </span>
    </span>
  );
}
