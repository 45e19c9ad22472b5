import { useSyncExternalStore } from 'react';

/** How browsers that can install the app say so. */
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
 * Browsers make the offer once, soon after the start, when hardly anyone is reading the guide yet.
 * While the guide is open, its button takes the place of the browser's own banner.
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

/** Shows the browser's question, which can be asked only once. Resolves to whether it was accepted. */
export async function installApp(): Promise<boolean> {
  const offer = held;
  if (!offer) return false;
  hold(null);
  await offer.prompt();
  return (await offer.userChoice).outcome === 'accepted';
}
