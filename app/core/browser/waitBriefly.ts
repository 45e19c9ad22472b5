import { isNativeApp } from '../platform/shells.ts';

/**
 * Waits until the given promises have settled, for example for code and fonts. Gives up after 1 s if the app's files
 * are on the device. Otherwise gives up after 100 ms: the files must be downloaded first, and on a slow connection even
 * a full second would not be enough.
 */
export function waitBriefly(...arrivals: Promise<unknown>[]) {
  const isKept = isNativeApp || navigator.serviceWorker?.controller;
  const patience = new Promise((resolve) => setTimeout(resolve, isKept ? 1_000 : 100));
  return Promise.race([Promise.allSettled(arrivals), patience]);
}
