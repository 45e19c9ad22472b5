import { type ReactNode, use, useCallback } from 'react';
import { cx } from '../lib/cx.ts';
import type { MotionElement } from './FadeIn.tsx';
import { StaggerQueue } from './StaggerList.tsx';

interface StaggerItemProps {
  as?: MotionElement | undefined;
  /** Distance in pixels by which the element rises to its position. */
  y?: number | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/** Fades in after the items before it in the `StaggerList`. */
export function StaggerItem({ as: Element = 'div', y = 8, className, children }: StaggerItemProps) {
  const queue = use(StaggerQueue);
  const takeTurn = useCallback(
    (element: HTMLElement | null) => {
      element?.style.setProperty('--turn', String(queue.current++));
    },
    [queue],
  );
  return (
    <Element
      ref={takeTurn}
      style={{ '--rise-from': `${y}px` }}
      className={cx(
        'k:animate-rise k:[animation-delay:calc(var(--stagger-delay)+var(--turn)*var(--stagger))] k:[animation-play-state:var(--stagger-state)]',
        className,
      )}
    >
      {children}
    </Element>
  );
}
