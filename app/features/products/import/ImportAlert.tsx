/*
 * Shows an error message in a coloured box that screen readers announce through its alert role,
 * while the icon is hidden from them as decoration.
 */
import type { ReactNode } from 'react';
import WarningCircle from '~icons/ph/warning-circle-fill';

export function ImportAlert({ children }: { children: ReactNode }) {
  return (
    <p
      role="alert"
      className="flex gap-2 rounded-lg bg-danger-soft px-3.5 py-3 text-left text-label font-medium text-danger"
    >
      <WarningCircle className="size-5 shrink-0" aria-hidden="true" />
      <span className="min-w-0">{children}</span>
    </p>
  );
}
