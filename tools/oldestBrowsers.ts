/** Oldest supported browser versions. README.md has the same list. */
export const oldestBrowsers = { chrome: 111, edge: 111, firefox: 121, safari: 16.4, ios: 16.4 };
