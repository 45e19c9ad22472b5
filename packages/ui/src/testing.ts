import { vi } from 'vitest';
import { startTestClock } from '../../../tools/testClock.ts';

startTestClock();

/** Time in milliseconds that tests wait for an expected result. Long enough for a busy machine. */
const maxSilenceMs = 30_000;
const { waitFor } = vi;
Object.assign(vi, {
  waitFor: (check: () => unknown, options = maxSilenceMs) => waitFor(check, options),
});

/* Loads the code of sheets and menus first, so that tests find a sheet or menu right after opening it. */
if (typeof document !== 'undefined') {
  const [{ configure }, { loadSheets }, { loadMenus }] = await Promise.all([
    import('@testing-library/react'),
    import('./overlays/Sheet.tsx'),
    import('./overlays/ActionMenu.tsx'),
  ]);
  configure({ asyncUtilTimeout: maxSilenceMs });
  await Promise.all([loadSheets(), loadMenus()]);
}
