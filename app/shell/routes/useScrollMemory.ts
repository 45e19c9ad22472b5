import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { NavigationType } from 'react-router';
import { scrollToPlace } from '#core/browser/scrollToPlace.ts';
import type { AppHistory, Move } from '#core/navigation/appHistory.ts';

/** Every address is found again where it was left, and a new one begins at its top. Pages lead to their sections. */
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
    // To scroll makes the browser lay out the page once more.
    const isThere = place === 0 && (left === undefined || places.get(left) === 0);
    if (isThere) return;
    return scrollToPlace(place);
  }, [move, places]);
}

/** Such as /clientes/novo: each time it is another customer. */
const emptyForm = /\/nov[oa]$/;

const storageKey = 'tv.places';

/** The places outlast a reload. */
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
