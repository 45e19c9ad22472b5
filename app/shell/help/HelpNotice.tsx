import type { ReactNode } from 'react';
import CheckCircle from '~icons/ph/check-circle-fill';

/** Shows a positive message at the top of a help section, such as that the app is already installed. */
export function HelpNotice({ children }: { children: ReactNode }) {
  return (
    <p className="flex gap-2.5 rounded-lg bg-success-soft px-3.5 py-3 text-label font-medium text-success">
      <CheckCircle aria-hidden="true" className="size-5 shrink-0" />
      <span className="min-w-0">{children}</span>
    </p>
  );
}
