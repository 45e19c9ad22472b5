import { clientType } from '#core/platform/shells.ts';

/** Activates the new version that is waiting, and reloads the page. */
export type Activate = () => void;

let waiting: Activate | null = null;
const listeners = new Set<(activate: Activate) => void>();

/**
 * Registers the service worker, which keeps the app on the device. Waits until the page has loaded, so that the start
 * isn't slowed down.
 */
export function registerServiceWorker() {
  const isOffered = import.meta.env.PROD && clientType !== 'mobile' && 'serviceWorker' in navigator;
  if (!isOffered) return;
  const start = () => {
    void keepUpToDate();
    // Checks every hour, because a shop's tablet may show the same page for days. The check also repeats an
    // installation that failed because a file could not be loaded.
    setInterval(keepUpToDate, 60 * 60_000);
    addEventListener('online', keepUpToDate);
  };
  if (document.readyState === 'complete') start();
  else addEventListener('load', start, { once: true });
}

/**
 * Calls the listener when a new version is waiting, or at once if there already is one. Returns a function that removes
 * the listener.
 */
export function onUpdateWaiting(listener: (activate: Activate) => void): () => void {
  listeners.add(listener);
  if (waiting) listener(waiting);
  return () => {
    listeners.delete(listener);
  };
}

let followed: ServiceWorkerRegistration | undefined;

/** Checks for a new version of the app. Also installs the first version again if that has failed. */
async function keepUpToDate() {
  try {
    const options = { updateViaCache: 'none' } as const;
    const registration = await navigator.serviceWorker.register('/sw.js', options);
    if (registration === followed) await registration.update();
    else followVersions(registration);
    followed = registration;
  } catch {
    // The next check tries again.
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
  // The first version replaces no other, so there is nothing to offer.
  if (!navigator.serviceWorker.controller) return;
  waiting = () => {
    const reload = () => location.reload();
    // Another tab may already have activated the new version.
    if (worker.state !== 'installed') return reload();
    navigator.serviceWorker.addEventListener('controllerchange', reload, { once: true });
    worker.postMessage('activate');
  };
  for (const listener of listeners) listener(waiting);
}
