import { useState } from 'react';

const storageKey = 'tv.banners';

/** The keys of the banners that were closed. They stay closed as long as this tab is open. */
export function useClosedBanners() {
  const [closed, setClosed] = useState(readClosed);

  function close(key: string) {
    const next = [...closed, key];
    setClosed(next);
    try {
      sessionStorage.setItem(storageKey, JSON.stringify(next));
    } catch {
      // They return with the next load of the page then.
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
