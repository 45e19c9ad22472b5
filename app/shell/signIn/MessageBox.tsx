import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import Warning from '~icons/ph/warning-circle-fill';

const toneClasses = {
  danger: 'bg-danger-soft text-danger',
  warning: 'bg-warning-soft text-warning',
};

interface MessageBoxProps {
  tone: keyof typeof toneClasses;
  children: ReactNode;
}

/** What went wrong with the whole page rather than with one field. */
export function MessageBox({ tone, children }: MessageBoxProps) {
  return (
    <div
      role="alert"
      className={cx(
        'flex animate-appear gap-2.5 rounded-lg px-3.5 py-3 text-label font-medium',
        toneClasses[tone],
      )}
    >
      <Warning className="size-5 shrink-0" aria-hidden="true" />
      <p className="min-w-0 wrap-anywhere">{children}</p>
    </div>
  );
}
