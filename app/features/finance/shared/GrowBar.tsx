import { cx, motionEasings, usePrefersReducedMotion } from '@torvi/ui';
import { type CSSProperties, useLayoutEffect, useRef } from 'react';

interface GrowBarProps {
  className?: string | undefined;
  style?: CSSProperties | undefined;
  /** Delay in seconds, so that several bars can start one after the other. */
  delay?: number | undefined;
}

/** Bar that fills its parent, growing from the left when it appears. */
export function GrowBar({ className, style, delay = 0 }: GrowBarProps) {
  const bar = useRef<HTMLDivElement>(null);
  const isStill = usePrefersReducedMotion();

  useLayoutEffect(() => {
    if (isStill) return;
    const growth = bar.current?.animate(
      { transform: ['scaleX(0)', 'none'] },
      { duration: 800, delay: delay * 1000, easing: motionEasings.snappy, fill: 'backwards' },
    );
    return () => growth?.cancel();
  }, [isStill, delay]);

  return <div ref={bar} style={style} className={cx('size-full origin-left', className)} />;
}
