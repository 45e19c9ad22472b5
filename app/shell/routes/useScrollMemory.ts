import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { NavigationType } from 'react-router';
import type { AppHistory, Move } from '#core/navigation/appHistory.ts';

/** Every address is found again where it was left, and a new one begins at its top or its section. */
export function useScrollMemory(history: AppHistory) {
  const [places] = useState(readPlaces);
  const move = history.last();
  const shown = useRef<string>(undefined);

  useEffect(() => {
    window.history.scrollRestoration = 'manual';
    const note = ({ location }: Move) => places.set(location.pathname, scrollY);
    const save = () => {
      note(history.last());
      savePlaces(places);
    };
    addEventListener('pagehide', save);
    const stopNoting = history.subscribe(note);
    return () => {
      removeEventListener('pagehide', save);
      stopNoting();
    };
  }, [history, places]);

  useLayoutEffect(() => {
    const { pathname, hash } = move.location;
    const left = shown.current;
    shown.current = pathname;
    const section = move.type !== NavigationType.Pop && document.getElementById(hash.slice(1));
    if (section) return section.scrollIntoView();
    if (left === pathname) return;

    const place = places.get(pathname);
    if (place) return keepScrollingTo(place);
    // To scroll makes the browser lay out the page once more.
    const isAtTop = left === undefined || places.get(left) === 0;
    if (!isAtTop && !(place === undefined && move.options?.preventScrollReset)) scrollTo(0, 0);
  }, [move, places]);
}

/** A page may grow to its length only once its records are here. Whoever scrolls by hand is left alone. */
function keepScrollingTo(place: number) {
  const ends = new AbortController();
  const growing = new ResizeObserver(() => {
    scrollTo(0, place);
    if (scrollY >= place - 1) ends.abort();
  });
  growing.observe(document.body);
  ends.signal.addEventListener('abort', () => growing.disconnect());
  for (const event of ['wheel', 'pointerdown', 'keydown', 'popstate']) {
    addEventListener(event, () => ends.abort(), { signal: ends.signal, capture: true });
  }
  const patience = setTimeout(() => ends.abort(), 3000);
  ends.signal.addEventListener('abort', () => clearTimeout(patience));
  return () => ends.abort();
}

const storageKey = 'tv.places';

/** They outlast a reload. */
function readPlaces(): Map<string, number> {
  try {
    return new Map(JSON.parse(sessionStorage.getItem(storageKey) ?? '[]'));
  } catch {
    return new Map();
  }
}

function savePlaces(places: Map<string, number>) {
  try {
    sessionStorage.setItem(storageKey, JSON.stringify([...places]));
  } catch {
    // The page begins at its top then.
  }
}
