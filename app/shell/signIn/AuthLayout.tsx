import { ThemeSwitch, Wordmark } from '@torvi/ui';
import { lazy, type ReactNode, Suspense } from 'react';
import { appName } from '#core/platform/settings.ts';
import Check from '~icons/ph/check-bold';

const promises = [
  'PDV rápido no celular e no computador, até sem internet.',
  'Catálogo online com o pedido chegando pronto no WhatsApp.',
  'Estoque por grade, fiado e finanças no mesmo lugar.',
];

// The form must take typing first; the picture beside it may come a moment later.
const ShopPicture = lazy(() => import('./ShopPicture.tsx'));

interface AuthLayoutProps {
  title: string;
  subtitle?: string | undefined;
  footer?: ReactNode;
  children: ReactNode;
}

/** The frame of every page on which people enter: a form, on wide screens beside the promise. */
export function AuthLayout({ title, subtitle, footer, children }: AuthLayoutProps) {
  return (
    <div className="grid min-h-dvh lg:grid-cols-[minmax(0,1fr)_clamp(460px,38vw,560px)]">
      <PromisePanel />
      <main className="grid grid-rows-[auto_1fr_auto] px-5 pt-[max(1rem,env(safe-area-inset-top))] pb-[max(1.25rem,env(safe-area-inset-bottom))] sm:px-6">
        <div className="flex items-start justify-between">
          <div className="lg:invisible">
            <Wordmark name={appName} className="text-greeting" />
            <p className="mt-2.5 text-title font-medium">
              Sua loja inteira <span className="highlighted">num lugar só.</span>
            </p>
          </div>
          <ThemeSwitch className="-mr-2" />
        </div>
        <section className="mt-9 grid w-full max-w-auth content-start gap-4.5 justify-self-center sm:mt-0 sm:self-center sm:rounded-3xl sm:border sm:border-line sm:bg-surface sm:p-8 sm:shadow-card">
          <header>
            <h1 className="text-greeting font-bold">{title}</h1>
            {subtitle && <p className="mt-0.5 text-ink-2">{subtitle}</p>}
          </header>
          {children}
        </section>
        <footer className="mt-8 grid justify-items-center gap-5 text-center text-label text-ink-2">
          {footer}
        </footer>
      </main>
    </div>
  );
}

function PromisePanel() {
  return (
    <aside
      data-theme="dark"
      className="relative hidden grid-rows-[auto_1fr_auto] overflow-hidden bg-dark px-14 py-10 text-on-dark lg:grid"
    >
      <Wordmark tone="light" name={appName} className="text-greeting" />
      <div className="relative grid items-center gap-10 self-center xl:grid-cols-[minmax(0,1fr)_18rem]">
        <div>
          <p className="text-[3.875rem]/none font-bold tracking-[-0.052em]">
            Sua loja inteira{' '}
            <span className="block whitespace-nowrap text-accent">num lugar só.</span>
          </p>
          <ul className="mt-8 grid max-w-88 gap-3.5 text-input text-ink-2">
            {promises.map((promise) => (
              <li key={promise} className="flex gap-3">
                <Check className="mt-0.5 size-5 shrink-0 text-accent" aria-hidden="true" />
                {promise}
              </li>
            ))}
          </ul>
        </div>
        <Suspense>
          <ShopPicture />
        </Suspense>
      </div>
      <p className="relative text-label text-on-dark-2">
        Feito para quem vende moda no balcão e no WhatsApp.
      </p>
    </aside>
  );
}
