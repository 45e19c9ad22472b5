import { cx, usePrefersReducedMotion } from '@torvi/ui';
import { useLayoutEffect, useRef } from 'react';

interface SuccessCheckmarkProps {
  /** Whether the sale is saved on this device, but not sent yet. */
  offline?: boolean;
}

/** Draws an animated check mark in a circle. With reduced motion, it appears at once. */
export function SuccessCheckmark({ offline = false }: SuccessCheckmarkProps) {
  const isStill = usePrefersReducedMotion();
  const circle = useRef<SVGCircleElement>(null);
  const check = useRef<SVGPathElement>(null);
  const halo = useRef<HTMLSpanElement>(null);

  useLayoutEffect(() => {
    if (isStill) return;
    const draw = [{ strokeDashoffset: 1 }, { strokeDashoffset: 0 }];
    const grow = [
      { opacity: 0.5, scale: 0.8 },
      { opacity: 0, scale: 1.5 },
    ];
    const start = { easing: 'ease-out', fill: 'backwards' } as const;
    const drawings = [
      circle.current?.animate(draw, { ...start, duration: 450 }),
      check.current?.animate(draw, { ...start, duration: 320, delay: 300 }),
      halo.current?.animate(grow, { easing: 'ease-out', duration: 800, delay: 350 }),
    ];
    return () => {
      for (const drawing of drawings) drawing?.cancel();
    };
  }, [isStill]);

  return (
    <div className={cx('relative size-24', offline ? 'text-warning' : 'text-success')}>
      <span ref={halo} className="absolute inset-0 rounded-full bg-current opacity-0" />
      <svg
        aria-hidden="true"
        viewBox="0 0 96 96"
        fill="none"
        stroke="currentColor"
        strokeWidth="5"
        strokeLinecap="round"
        strokeLinejoin="round"
        strokeDasharray="1"
        className="relative size-full -rotate-90"
      >
        <circle
          ref={circle}
          pathLength="1"
          cx="48"
          cy="48"
          r="45"
          className={offline ? 'fill-warning-soft' : 'fill-success-soft'}
        />
        <path
          ref={check}
          pathLength="1"
          d="m31 49.5 11.5 11.5L65.5 36"
          className="origin-center rotate-90"
        />
      </svg>
    </div>
  );
}
