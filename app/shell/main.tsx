/*
 * Starts the app. Opening the saved cache, loading the first screen and loading the fonts begin
 * side by side, and React renders once the token store is ready and the brief wait for the others
 * is over. The query client and the cache promise live at module level, so `AppRoot` uses the same
 * ones however often it renders.
 */
import '@torvi/ui/theme.css';
import { IsRestoringProvider, QueryClientProvider } from '@tanstack/react-query';
import {
  loadSpringEasings,
  preventKeyRepeat,
  restoreLostFocus,
  Toaster,
  useIsDesktop,
} from '@torvi/ui';
import { StrictMode, useEffect, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { waitBriefly } from '#core/browser/waitBriefly.ts';
import { isNativeApp } from '#core/platform/shells.ts';
import { initTokenStore } from '#core/platform/tokenStore.ts';
import { createQueryClient } from '#core/query/queryClient.ts';
import { openSavedCache } from '#core/query/savedCache.ts';
import { AuthProvider } from '#core/session/AuthProvider.tsx';
import { restoreAfterReload } from '#core/session/reloadPageAfterWrites.ts';
import { watchInstallPrompt } from './help/installPrompt.ts';
import { AppRouter, loadFirstScreen } from './routes/AppRouter.tsx';
import { registerServiceWorker } from './serviceWorker/register.ts';

const root = document.getElementById('root');
if (!root) throw new Error('The page has no element "root"');

// The native code is loaded only inside the native app. If that fails, the rest of the start goes
// on without it.
if (isNativeApp) {
  import('#core/platform/nativeServices.ts')
    .then((services) => services.startNativeShell())
    .catch(() => {});
}
loadSpringEasings();
restoreLostFocus();
preventKeyRepeat();
const client = createQueryClient();
/**
 * A promise can't be asked whether it has settled, so this flag tells the first render.
 */
let isCacheOpen = false;
const cacheOpens = openSavedCache(client, restoreAfterReload()).then(() => {
  isCacheOpen = true;
});
// Waits briefly for the cache, the code and the fonts, so that the first render can already show the complete screen.
const letters = ['Geist Variable', 'Torvi Figures'].map((font) =>
  document.fonts.load(`1em '${font}'`, 'R$ 1'),
);
const screenArrives = waitBriefly(cacheOpens, loadFirstScreen(), ...letters);

Promise.all([initTokenStore(), screenArrives]).then(() =>
  createRoot(root).render(
    <StrictMode>
      <AppRoot />
    </StrictMode>,
  ),
);
registerServiceWorker();
watchInstallPrompt();

function AppRoot() {
  // Starts as false if the cache opened within the wait, and as true if rendering came first.
  const [isRestoring, setRestoring] = useState(!isCacheOpen);
  // `void` keeps the promise from being returned, because React expects an effect to return a
  // cleanup function or nothing.
  useEffect(() => void cacheOpens.then(() => setRestoring(false)), []);
  const isDesktop = useIsDesktop();
  return (
    <QueryClientProvider client={client}>
      <IsRestoringProvider value={isRestoring}>
        <AuthProvider>
          <AppRouter />
          <Toaster position={isDesktop ? 'top-right' : 'top-center'} />
        </AuthProvider>
      </IsRestoringProvider>
    </QueryClientProvider>
  );
}
