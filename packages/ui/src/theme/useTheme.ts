import { useSyncExternalStore } from 'react';

type ThemeChoice = 'light' | 'dark' | 'system';
type ResolvedTheme = 'light' | 'dark';

const storageKey = 'torvi:theme';
const darkDevice = '(prefers-color-scheme: dark)';
const listeners = new Set<() => void>();

/**
 * Returns the user's choice of theme, the light or dark theme that results on this device, and functions to change the
 * choice.
 */
export function useTheme() {
  const theme = useSyncExternalStore(subscribe, readTheme);
  const resolvedTheme = useSyncExternalStore(subscribe, resolveTheme);
  return { theme, resolvedTheme, setTheme, toggleTheme };
}

/** Reads the choice from the root element, where `themeBootScript` has put it before the first paint. */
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
    // Without storage, the choice lasts until the page is closed.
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
