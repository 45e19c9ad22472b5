import type { ReactNode } from 'react';

/** A page of one short message or choice. */
export function CenteredPage({ children }: { children: ReactNode }) {
  return (
    <main className="mx-auto flex min-h-dvh w-full max-w-auth flex-col justify-center px-4 py-8">
      {children}
    </main>
  );
}
