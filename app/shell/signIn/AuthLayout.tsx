import type { ReactNode } from 'react';
import { WindowTitle } from '#core/page/WindowTitle.tsx';

interface AuthLayoutProps {
  title: string;
  subtitle?: string | undefined;
  footer?: ReactNode;
  children: ReactNode;
}

export function AuthLayout({ title, subtitle, footer, children }: AuthLayoutProps) {
  return (
    <>
      <WindowTitle>{title}</WindowTitle>
      <section className="mt-9 grid w-full max-w-auth grid-cols-[minmax(0,1fr)] content-start gap-4.5 justify-self-center sm:relative sm:my-6 sm:self-center sm:rounded-3xl sm:border sm:border-line sm:bg-surface sm:p-8 sm:shadow-card">
        <header className="wrap-anywhere">
          <h1 className="text-greeting font-bold text-balance">{title}</h1>
          {subtitle && <p className="mt-0.5 text-ink-2">{subtitle}</p>}
        </header>
        {children}
      </section>
      <footer className="mt-8 grid justify-items-center gap-5 text-center text-label text-ink-2 sm:mt-2">
        {footer}
      </footer>
    </>
  );
}
