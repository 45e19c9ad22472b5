import { clientType } from '#core/platform/shells.ts';

/** Keeps the app on the device. Waits until the page has settled, so that it slows no start down. */
export function registerServiceWorker() {
  const isOffered = import.meta.env.PROD && clientType === 'web' && 'serviceWorker' in navigator;
  if (!isOffered) return;
  const register = () => {
    navigator.serviceWorker.register('/sw.js', { updateViaCache: 'none' }).catch(() => {});
  };
  if (document.readyState === 'complete') register();
  else addEventListener('load', register, { once: true });
}
