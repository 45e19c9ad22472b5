import '@torvi/ui/theme.css';
import { IsRestoringProvider, QueryClientProvider } from '@tanstack/react-query';
import { Toaster, useIsDesktop } from '@torvi/ui';
import { StrictMode, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { isNativeApp } from '#core/platform/shells.ts';
import { initTokenStore } from '#core/platform/tokenStore.ts';
import { createQueryClient } from '#core/query/queryClient.ts';
import { startReadingSavedCache, useSavedCache } from '#core/query/savedCache.ts';
import { AuthProvider } from '#core/session/AuthProvider.tsx';
import { watchInstallPrompt } from './help/installPrompt.ts';
import { AppRouter } from './routes/AppRouter.tsx';
import { registerServiceWorker } from './serviceWorker/register.ts';

const root = document.getElementById('root');
if (!root) throw new Error('The page has no element "root"');

if (isNativeApp) {
  import('#core/platform/nativeServices.ts')
    .then((services) => services.startNativeShell())
    .catch(() => {});
}
startReadingSavedCache();
await initTokenStore();
createRoot(root).render(
  <StrictMode>
    <AppRoot />
  </StrictMode>,
);
registerServiceWorker();
watchInstallPrompt();

function AppRoot() {
  const [client] = useState(createQueryClient);
  const isRestoring = useSavedCache(client);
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
