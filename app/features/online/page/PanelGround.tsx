import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';

interface PanelGroundProps {
  isPublished: boolean;
  children: ReactNode;
}

/** Gives its content a dark background if the catalogue is published, and a light one otherwise. */
export function PanelGround({ isPublished, children }: PanelGroundProps) {
  return (
    <section
      data-theme={isPublished ? 'dark' : undefined}
      className={cx(
        'px-4 pt-2 pb-5 text-ink transition-colors duration-base max-lg:rounded-b-3xl lg:rounded-3xl lg:px-6 lg:pt-4.5',
        isPublished
          ? 'bg-dark lg:border lg:border-dark lg:ink-glow'
          : 'border-line bg-surface max-lg:border-b lg:border',
      )}
    >
      {children}
    </section>
  );
}
