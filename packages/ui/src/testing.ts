/* Tests look for a sheet or a menu right after opening it, as they can once its code is here. */
if (typeof document !== 'undefined') {
  const [{ loadSheets }, { loadMenus }] = await Promise.all([
    import('./overlays/Sheet.tsx'),
    import('./overlays/ActionMenu.tsx'),
  ]);
  await Promise.all([loadSheets(), loadMenus()]);
}

export {};
