import '@torvi/ui/theme.css';
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { isNativeApp } from '#core/platform/shells.ts';
import { initTokenStore } from '#core/platform/tokenStore.ts';
import { startReadingSavedCache } from '#core/query/savedCache.ts';
import { AppRoot } from './AppRoot.tsx';
import { watchInstallPrompt } from './help/installPrompt.ts';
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
