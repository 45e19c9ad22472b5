import { createContext, type ReactNode, useLayoutEffect, useRef } from 'react';
import type { MotionElement } from './FadeIn.tsx';
import { useSeen } from './useSeen.ts';

/** Counts the items that join the list in one go. */
export const StaggerQueue = createContext({ current: 0 });

interface StaggerListProps {
  as?: MotionElement | undefined;
  /** Seconds from one item to the next. */
  stagger?: number | undefined;
  /** Seconds before the first one. */
  delay?: number | undefined;
  /** Waits until the list is scrolled into view. */
  inView?: boolean | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/** Its `StaggerItem`s appear one after another. */
export function StaggerList({
  as: Element = 'div',
  stagger = 0.045,
  delay = 0,
  inView = false,
  className,
  children,
}: StaggerListProps) {
  const [isSeen, ref] = useSeen(inView);
  const queue = useRef(0);

  // Runs after the items have taken their turns, so that later ones don't wait for those already there.
  useLayoutEffect(() => {
    queue.current = 0;
  });

  return (
    <Element
      ref={ref}
      style={{
        '--stagger': `${stagger}s`,
        '--stagger-delay': `${delay}s`,
        '--stagger-state': isSeen ? 'running' : 'paused',
      }}
      className={className}
    >
      <StaggerQueue value={queue}>{children}</StaggerQueue>
    </Element>
  );
}
