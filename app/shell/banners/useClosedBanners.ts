import { useState } from 'react';

const storageKey = 'tv.banners';

/** Keeps the keys of the banners that the user has closed. They stay closed until the tab is closed. */
export function useClosedBanners() {
  const [closed, setClosed] = useState(readClosed);

  function close(key: string) {
    const next = [...closed, key];
    setClosed(next);
    try {
      sessionStorage.setItem(storageKey, JSON.stringify(next));
    } catch {
      // Without session storage, closed banners return when the page is loaded again.
    }
  }

  return { closed, close };
}

function readClosed(): string[] {
  try {
    const saved: unknown = JSON.parse(sessionStorage.getItem(storageKey) ?? '[]');
    return Array.isArray(saved) ? saved : [];
  } catch {
    return [];
  }
}
