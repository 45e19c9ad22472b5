/** The oldest versions that the app works in, as README.md promises. */
export const oldestBrowsers = { chrome: 111, edge: 111, firefox: 121, safari: 16.4, ios: 16.4 };
