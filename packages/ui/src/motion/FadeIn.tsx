import type { ReactNode } from 'react';
import { cx } from '../lib/cx.ts';
import { useWasInView } from './useWasInView.ts';

export type MotionElement = 'div' | 'section' | 'article' | 'ul' | 'ol' | 'li' | 'span';

interface FadeInProps {
  as?: MotionElement | undefined;
  /** Delay in seconds. */
  delay?: number | undefined;
  /** Distance in pixels by which the element rises to its position. */
  y?: number | undefined;
  /** Starts the animation only when the element scrolls into view. */
  inView?: boolean | undefined;
  id?: string | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/** Fades its content in once, while it rises to its position. */
export function FadeIn({
  as: Element = 'div',
  delay = 0,
  y = 8,
  inView = false,
  id,
  className,
  children,
}: FadeInProps) {
  const [wasInView, ref] = useWasInView(inView);
  return (
    <Element
      ref={ref}
      id={id}
      style={{
        '--rise-from': `${y}px`,
        animationDelay: `${delay}s`,
        animationPlayState: wasInView ? 'running' : 'paused',
      }}
      className={cx('k:animate-rise', Element === 'span' && 'k:inline-block', className)}
    >
      {children}
    </Element>
  );
}
