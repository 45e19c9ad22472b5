import { type BarStyle, mobileBridge } from './shells.ts';

/**
 * Matches the colours of the phone's status and navigation bars to the app's theme, from the first call on. Only loaded
 * in the mobile app.
 */
export function startNativeShell() {
  const bars = [mobileBridge?.systemBars, mobileBridge?.statusBar].filter((bar) => bar != null);
  if (started || bars.length === 0) return;
  started = true;

  let applied: BarStyle | null = null;
  const apply = () => {
    const style = barStyle();
    if (style === applied) return;
    applied = style;
    for (const bar of bars) bar.setStyle(style).catch(() => {});
  };

  new MutationObserver(apply).observe(document.documentElement, {
    attributeFilter: ['data-theme'],
  });
  darkDevice().addEventListener('change', apply);
  window.addEventListener('resize', apply);
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState !== 'visible') return;
    applied = null; // Applies the style again, because the system may have changed it while the app was hidden.
    apply();
  });
  apply();
  setTimeout(apply, 800); // Checks again, because some phones report the height of their status bar late.
}

let started = false;

function barStyle(): BarStyle {
  if (topInset() === 0) return 'DEFAULT';
  const theme = document.documentElement.getAttribute('data-theme');
  const isDark = theme === 'dark' || (theme !== 'light' && darkDevice().matches);
  return isDark ? 'DARK' : 'LIGHT';
}

const darkDevice = () => matchMedia('(prefers-color-scheme: dark)');

/** Returns how many pixels of the page the status bar or a notch covers at the top. */
function topInset(): number {
  const probe = document.createElement('div');
  probe.style.cssText = 'position:fixed;visibility:hidden;padding-top:env(safe-area-inset-top)';
  document.body.append(probe);
  const inset = Number.parseFloat(getComputedStyle(probe).paddingTop);
  probe.remove();
  return inset || 0;
}
