import type { StatusTone } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { cx } from '../lib/cx.ts';

const toneClasses: Record<StatusTone, string> = {
  neutral: 'k:bg-surface-2 k:text-ink-2',
  primary: 'k:bg-primary-soft k:text-primary-strong',
  success: 'k:bg-success-soft k:text-success',
  warning: 'k:bg-warning-soft k:text-warning',
  danger: 'k:bg-danger-soft k:text-danger',
  info: 'k:bg-info-soft k:text-info',
};

interface IconTileProps {
  tone?: StatusTone | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/** Shows an icon on a tinted square. Hidden from screen readers, since the text beside it says the same. */
export function IconTile({ tone = 'primary', className, children }: IconTileProps) {
  return (
    <span
      aria-hidden="true"
      className={cx(
        'k:grid k:size-12 k:shrink-0 k:place-items-center k:rounded-xl k:[&_svg]:size-6',
        toneClasses[tone],
        className,
      )}
    >
      {children}
    </span>
  );
}
