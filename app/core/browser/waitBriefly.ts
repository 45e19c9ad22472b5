import { isNativeApp } from '../platform/shells.ts';

/**
 * Waits for what the app is made of, and goes on without what takes too long or fails: what the device keeps comes
 * within a second even on an old phone, all else may take any time.
 */
export function waitBriefly(...arrivals: Promise<unknown>[]) {
  const isKept = isNativeApp || navigator.serviceWorker?.controller;
  const patience = new Promise((resolve) => setTimeout(resolve, isKept ? 1_000 : 100));
  return Promise.race([Promise.allSettled(arrivals), patience]);
}
