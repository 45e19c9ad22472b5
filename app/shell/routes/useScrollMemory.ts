import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { NavigationType } from 'react-router';
import { scrollToPlace } from '#core/browser/scrollToPlace.ts';
import type { AppHistory, Move } from '#core/navigation/appHistory.ts';

/**
 * Restores the scroll position of a page when the user returns to its path. Pages opened for the first time begin at
 * the top. If a link has the hash of a section, the page itself scrolls there.
 */
export function useScrollMemory(history: AppHistory, move: Move) {
  const [places] = useState(readPlaces);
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
    const isLink = move.type !== NavigationType.Pop;
    if (left === pathname || move.options?.preventScrollReset) return;

    const isNew = emptyForm.test(pathname) || (isLink && hash);
    const place = (isNew ? undefined : places.get(pathname)) ?? 0;
    // Scrolling makes the browser calculate the page's layout again, so it is avoided where nothing would change.
    const isThere = place === 0 && (left === undefined || places.get(left) === 0);
    if (isThere) return;
    return scrollToPlace(place);
  }, [move, places]);
}

/**
 * Matches paths for creating a record, such as /clientes/novo. These pages always begin at the top, because each visit
 * creates another record.
 */
const emptyForm = /\/nov[oa]$/;

const storageKey = 'tv.places';

/** Reads the scroll positions saved before a reload. */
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
    // Without session storage, pages begin at the top after a reload.
  }
}
