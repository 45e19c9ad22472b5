import { createContext, type ReactNode, useLayoutEffect, useRef } from 'react';
import type { MotionElement } from './FadeIn.tsx';
import { useWasInView } from './useWasInView.ts';

/** Number of items added in the current render. Each new item waits for those counted before it. */
export const StaggerQueue = createContext({ current: 0 });

interface StaggerListProps {
  as?: MotionElement | undefined;
  /** Delay between two items, in seconds. */
  stagger?: number | undefined;
  /** Delay before the first item, in seconds. */
  delay?: number | undefined;
  /** Starts the animation only when the list scrolls into view. */
  inView?: boolean | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/** Fades its `StaggerItem`s in one after another. */
export function StaggerList({
  as: Element = 'div',
  stagger = 0.045,
  delay = 0,
  inView = false,
  className,
  children,
}: StaggerListProps) {
  const [wasInView, ref] = useWasInView(inView);
  const queue = useRef(0);

  // Runs after the new items have been counted. Items that are added later start from 0 again, without waiting for
  // earlier ones.
  useLayoutEffect(() => {
    queue.current = 0;
  });

  return (
    <Element
      ref={ref}
      style={{
        '--stagger': `${stagger}s`,
        '--stagger-delay': `${delay}s`,
        '--stagger-state': wasInView ? 'running' : 'paused',
      }}
      className={className}
    >
      <StaggerQueue value={queue}>{children}</StaggerQueue>
    </Element>
  );
}
