import { clientType } from '#core/platform/shells.ts';

/** Activates the version that waits, and shows it. */
export type Activate = () => void;

let waiting: Activate | null = null;
const listeners = new Set<(activate: Activate) => void>();

/** Keeps the app on the device. Waits until the page has settled, so that it slows no start down. */
export function registerServiceWorker() {
  const isOffered = import.meta.env.PROD && clientType === 'web' && 'serviceWorker' in navigator;
  if (!isOffered) return;
  const start = () => void register().catch(() => {});
  if (document.readyState === 'complete') start();
  else addEventListener('load', start, { once: true });
}

/** Calls back as soon as a new version waits, also when it did before. Returns how to stop. */
export function onUpdateWaiting(listener: (activate: Activate) => void): () => void {
  listeners.add(listener);
  if (waiting) listener(waiting);
  return () => {
    listeners.delete(listener);
  };
}

async function register() {
  const registration = await navigator.serviceWorker.register('/sw.js', { updateViaCache: 'none' });
  const follow = (worker: ServiceWorker | null) => {
    worker?.addEventListener('statechange', () => {
      if (worker.state === 'installed') offer(worker);
    });
  };
  if (registration.waiting) offer(registration.waiting);
  follow(registration.installing);
  registration.addEventListener('updatefound', () => follow(registration.installing));

  // A shop's tablet may stay on one page for days.
  setInterval(() => registration.update().catch(() => {}), 60 * 60_000);
}

function offer(worker: ServiceWorker) {
  // The very first version has nothing to replace.
  if (!navigator.serviceWorker.controller) return;
  waiting = () => {
    const reload = () => location.reload();
    // Another tab may have activated it already.
    if (worker.state !== 'installed') return reload();
    navigator.serviceWorker.addEventListener('controllerchange', reload, { once: true });
    worker.postMessage('activate');
  };
  for (const listener of listeners) listener(waiting);
}
