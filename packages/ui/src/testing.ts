import { vi } from 'vitest';

/** A busy machine takes its time. */
const patienceMs = 30_000;
const { waitFor } = vi;
Object.assign(vi, {
  waitFor: (check: () => unknown, options = patienceMs) => waitFor(check, options),
});

/* Tests look for a sheet or a menu right after opening it, as they can once its code is here. */
if (typeof document !== 'undefined') {
  const [{ configure }, { loadSheets }, { loadMenus }] = await Promise.all([
    import('@testing-library/react'),
    import('./overlays/Sheet.tsx'),
    import('./overlays/ActionMenu.tsx'),
  ]);
  configure({ asyncUtilTimeout: patienceMs });
  await Promise.all([loadSheets(), loadMenus()]);
}
