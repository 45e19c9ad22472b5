import { late, ThemeSwitch, Wordmark } from '@torvi/ui';
import { Outlet } from 'react-router';
import { painted } from '#core/browser/painted.ts';
import { appName } from '#core/platform/settings.ts';
import Check from '~icons/ph/check-bold';

const promises = [
  'PDV rápido no celular e no computador, até sem internet.',
  'Catálogo online com o pedido chegando pronto no WhatsApp.',
  'Estoque por grade, fiado e finanças no mesmo lugar.',
];

// Loaded after the form has appeared, so that users can begin to type as soon as possible.
const ShopPicture = late(
  async () => {
    await painted();
    return (await import('./ShopPicture.tsx')).ShopPicture;
  },
  <span className="h-128 max-xl:hidden" />,
);

/** Shows the frame around all sign-in pages. The frame stays when the user goes from one of them to another. */
export function AuthFrame() {
  return (
    <div className="grid min-h-dvh lg:grid-cols-[minmax(0,1fr)_clamp(460px,38vw,560px)]">
      <PromisePanel />
      <main className="grid grid-cols-[minmax(0,1fr)] grid-rows-[auto_1fr_auto] px-5 pt-[max(1rem,env(safe-area-inset-top))] pb-[max(1.25rem,env(safe-area-inset-bottom))] sm:px-6">
        <div className="flex items-start justify-between">
          <div className="lg:invisible">
            <Wordmark name={appName} className="text-greeting" />
            <p className="mt-2.5 text-title font-medium">
              Sua loja inteira <span className="highlighted">num lugar só.</span>
            </p>
          </div>
          <ThemeSwitch variant="icon" className="-mr-2" />
        </div>
        <Outlet />
      </main>
    </div>
  );
}

function PromisePanel() {
  return (
    <aside
      data-theme="dark"
      className="sticky top-0 hidden h-dvh grid-rows-[auto_minmax(0,1fr)_auto] overflow-hidden bg-dark px-14 py-10 text-on-dark lg:grid"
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
        <ShopPicture />
      </div>
      <p className="relative text-label text-on-dark-2">
        Feito para quem vende moda no balcão e no WhatsApp.
      </p>
    </aside>
  );
}
