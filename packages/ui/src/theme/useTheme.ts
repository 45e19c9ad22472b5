import { useSyncExternalStore } from 'react';

type ThemeChoice = 'light' | 'dark' | 'system';
type ResolvedTheme = 'light' | 'dark';

const storageKey = 'torvi:theme';
const darkDevice = '(prefers-color-scheme: dark)';
const listeners = new Set<() => void>();

/** The user's choice, what it comes to on this device, and how to change it. */
export function useTheme() {
  const theme = useSyncExternalStore(subscribe, readTheme);
  const resolvedTheme = useSyncExternalStore(subscribe, resolveTheme);
  return { theme, resolvedTheme, setTheme, toggleTheme };
}

/** The root element holds the choice: the boot script wrote it there before the first paint. */
function readTheme(): ThemeChoice {
  const theme = document.documentElement.getAttribute('data-theme');
  return theme === 'light' || theme === 'dark' ? theme : 'system';
}

function resolveTheme(): ResolvedTheme {
  const theme = readTheme();
  if (theme !== 'system') return theme;
  return matchMedia(darkDevice).matches ? 'dark' : 'light';
}

function setTheme(theme: ThemeChoice) {
  document.documentElement.setAttribute('data-theme', theme);
  try {
    localStorage.setItem(storageKey, JSON.stringify(theme));
  } catch {
    // Without storage the choice lasts until the app closes.
  }
  for (const listener of listeners) listener();
}

function toggleTheme() {
  setTheme(resolveTheme() === 'dark' ? 'light' : 'dark');
}

function subscribe(listener: () => void) {
  const device = matchMedia(darkDevice);
  listeners.add(listener);
  device.addEventListener('change', listener);
  return () => {
    listeners.delete(listener);
    device.removeEventListener('change', listener);
  };
}
