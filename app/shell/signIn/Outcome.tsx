import { IconTile } from '@torvi/ui';
import type { ReactNode } from 'react';

interface OutcomeProps {
  tone: 'success' | 'danger';
  icon: ReactNode;
  children: ReactNode;
}

/** Shows the result of a request in place of its form. */
export function Outcome({ tone, icon, children }: OutcomeProps) {
  return (
    <div role={tone === 'danger' ? 'alert' : 'status'} className="flex animate-appear gap-4">
      <IconTile tone={tone}>{icon}</IconTile>
      <p className="min-w-0 self-center wrap-anywhere">{children}</p>
    </div>
  );
}
