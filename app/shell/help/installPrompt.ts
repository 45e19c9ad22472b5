import { useSyncExternalStore } from 'react';

/** Event that browsers fire when they can install the app. */
interface InstallPromptEvent extends Event {
  prompt: () => Promise<unknown>;
  userChoice: Promise<{ outcome: 'accepted' | 'dismissed' }>;
}

declare global {
  interface WindowEventMap {
    beforeinstallprompt: InstallPromptEvent;
  }
}

let held: InstallPromptEvent | null = null;
const listeners = new Set<() => void>();

function hold(event: InstallPromptEvent | null) {
  held = event;
  for (const listener of listeners) listener();
}

/**
 * Keeps the browser's offer to install the app, so that the install guide can show it later. Browsers make the offer
 * only once, soon after the app starts. While the guide is open, its button replaces the browser's own banner.
 */
export function watchInstallPrompt() {
  window.addEventListener('beforeinstallprompt', (event) => {
    if (listeners.size > 0) event.preventDefault();
    hold(event);
  });
  window.addEventListener('appinstalled', () => hold(null));
}

export function useCanInstall(): boolean {
  return useSyncExternalStore(subscribe, () => held !== null);
}

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

/** Shows the browser's install dialog, which is possible only once. Resolves to whether the user accepted. */
export async function installApp(): Promise<boolean> {
  const offer = held;
  if (!offer) return false;
  hold(null);
  await offer.prompt();
  return (await offer.userChoice).outcome === 'accepted';
}
