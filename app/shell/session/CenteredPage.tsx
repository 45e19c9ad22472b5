import type { ReactNode } from 'react';

/** Shows a page with a single short message or choice. */
export function CenteredPage({ children }: { children: ReactNode }) {
  return (
    <main className="mx-auto flex min-h-dvh w-full max-w-auth flex-col justify-center px-4 py-8">
      {children}
    </main>
  );
}
