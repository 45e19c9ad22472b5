import { isNativeApp } from '../platform/shells.ts';

/**
 * Waits for parts of the app to load, and goes on if they fail or take too long. Waits up to 1 s if the device has the
 * app's files, otherwise 100 ms, because a download may take any time.
 */
export function waitBriefly(...arrivals: Promise<unknown>[]) {
  const isKept = isNativeApp || navigator.serviceWorker?.controller;
  const patience = new Promise((resolve) => setTimeout(resolve, isKept ? 1_000 : 100));
  return Promise.race([Promise.allSettled(arrivals), patience]);
}
