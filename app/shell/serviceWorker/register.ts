import { clientType } from '#core/platform/shells.ts';

/** Activates the version that waits, and shows it. */
export type Activate = () => void;

let waiting: Activate | null = null;
const listeners = new Set<(activate: Activate) => void>();

/** Keeps the app on the device. Waits until the page has settled, so that it slows no start down. */
export function registerServiceWorker() {
  const isOffered = import.meta.env.PROD && clientType !== 'mobile' && 'serviceWorker' in navigator;
  if (!isOffered) return;
  const start = () => {
    void keepUpToDate();
    // A shop's tablet may stay on one page for days, and one file that fails leaves it without a version.
    setInterval(keepUpToDate, 60 * 60_000);
    addEventListener('online', keepUpToDate);
  };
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

let followed: ServiceWorkerRegistration | undefined;

/** Looks for a new version, or for the first one again where it could not be fetched whole. */
async function keepUpToDate() {
  try {
    const options = { updateViaCache: 'none' } as const;
    const registration = await navigator.serviceWorker.register('/sw.js', options);
    if (registration === followed) await registration.update();
    else followVersions(registration);
    followed = registration;
  } catch {
    // The next time will do.
  }
}

function followVersions(registration: ServiceWorkerRegistration) {
  const follow = (worker: ServiceWorker | null) => {
    worker?.addEventListener('statechange', () => {
      if (worker.state === 'installed') offer(worker);
    });
  };
  if (registration.waiting) offer(registration.waiting);
  follow(registration.installing);
  registration.addEventListener('updatefound', () => follow(registration.installing));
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
