import { abortLeaveSignals, goToNextTitle } from '@torvi/ui';
import {
  createPath,
  type Location,
  type NavigateOptions,
  NavigationType,
  type Navigator,
  parsePath,
  type To,
} from 'react-router';
import { closeTopSheet, isSheetOpen } from '../browser/sheets.ts';

/** A step to an address of the app. */
export interface Move {
  location: Location;
  type: NavigationType;
  options?: NavigateOptions | undefined;
}

export interface AppHistory extends Navigator {
  /** The last step. */
  last: () => Move;
  /** Tells of each step before it is drawn, with the one before it. */
  subscribe: (hear: (left: Move) => void) => () => void;
}

/** What the browser keeps with each of its entries. `idx` counts them from the first page of the app. */
interface Entry {
  usr: unknown;
  key: string;
  idx: number;
}

/** Lets a move pass with undefined, or answers later whether it may go on. */
type Hold = (next: Location, type: NavigationType) => Promise<boolean> | undefined;

const holds = new Set<Hold>();

/**
 * For screens that ask before they are left. Returns the way to stop asking, which tells whether the hold was
 * still in force.
 */
export function addNavigationBlocker(hold: Hold): () => boolean {
  holds.add(hold);
  return () => holds.delete(hold);
}

/** Tells whether a hold is still in force: `leaveFreely` ends all of them. */
export const isHeld = (hold: Hold) => holds.has(hold);

/** The app's addresses in the history of the tab. */
export function createAppHistory(): AppHistory {
  const listeners = new Set<(left: Move) => void>();
  if (!readEntry()) window.history.replaceState(entryFor(newLocation(readPath()), 0), '');
  let last: Move = { location: currentLocation(), type: NavigationType.Pop };
  let place = readEntry()?.idx ?? 0;
  /** The next step of the browser, where the app takes it: the way back, also to an open sheet, or onwards. */
  let awaited: 'undone' | 'to sheet' | 'granted' | 'own' | undefined;
  const writes: (() => void)[] = [];

  /** While the browser is on its way back to the page that is shown, that page's entry can't be written yet. */
  function writeEntries() {
    while (writes.length > 0 && (readEntry()?.idx ?? place) === place) writes.shift()?.();
  }

  function show(next: Move) {
    const left = last;
    last = next;
    if (left.location.pathname !== next.location.pathname) {
      abortLeaveSignals();
      goToNextTitle();
    }
    for (const hear of listeners) hear(left);
  }

  function go(to: To, state: unknown, type: NavigationType, options?: NavigateOptions) {
    const location = newLocation(typeof to === 'string' ? parsePath(to) : to, state);
    askFirst(location, type, () => {
      writes.push(() => {
        const isNew = type === NavigationType.Push;
        if (isNew) place += 1;
        const entry = entryFor(location, place);
        window.history[isNew ? 'pushState' : 'replaceState'](entry, '', createPath(location));
      });
      writeEntries();
      show({ location, type, options });
    });
  }

  /** The browser has already changed the address. To ask means to go back there first. */
  function follow() {
    const step = awaited;
    awaited = undefined;
    if (step === 'undone') return;
    if (step === 'to sheet') return closeTopSheet();

    // Links within the page make entries without asking the app.
    const idx = readEntry()?.idx ?? place + 1;
    const steps = idx - place;
    if (writes.length > 0 && steps !== 0) {
      // The back key was pressed again before the page had its own entry.
      awaited = 'undone';
      window.history.go(-steps);
      return;
    }
    // The back key closes what lies over the page before it leaves.
    if (!step && steps < 0 && isSheetOpen()) {
      awaited = 'to sheet';
      window.history.go(-steps);
      return;
    }

    const location = currentLocation();
    if (!readEntry()) window.history.replaceState(entryFor(location, idx), '');

    const answer =
      step === 'granted' || steps === 0 ? undefined : ask(location, NavigationType.Pop);
    if (answer) {
      awaited = 'undone';
      window.history.go(-steps);
      void answer.then((mayGo) => {
        if (!mayGo) return;
        awaited = 'granted';
        window.history.go(steps);
      });
      return;
    }
    place = idx;
    show({ location, type: NavigationType.Pop });
  }

  window.addEventListener('popstate', () => {
    follow();
    writeEntries();
  });
  return {
    last: () => last,
    subscribe(hear) {
      listeners.add(hear);
      return () => void listeners.delete(hear);
    },
    createHref: (to) => (typeof to === 'string' ? to : createPath(to)),
    go(steps) {
      awaited = 'own';
      window.history.go(steps);
    },
    push: (to, state, options) => go(to, state, NavigationType.Push, options),
    replace: (to, state, options) => go(to, state, NavigationType.Replace, options),
  };
}

function ask(next: Location, type: NavigationType): Promise<boolean> | undefined {
  for (const hold of holds) {
    const answer = hold(next, type);
    if (answer) return answer;
  }
  return undefined;
}

/** For the way on after the work was saved, deleted or given up: this page asks no more. */
export function leaveWithoutAsking<Way>(goOn: () => Way): Way {
  holds.clear();
  return goOn();
}

/** Whether the user lets go of unsaved work, as before a move to that address. */
export const confirmLeavingFor = async (pathname: string): Promise<boolean> =>
  (await ask(newLocation({ pathname }), NavigationType.Push)) ?? true;

function askFirst(next: Location, type: NavigationType, goOn: () => void) {
  const answer = ask(next, type);
  if (answer) void answer.then((mayGo) => mayGo && goOn());
  else goOn();
}

const readEntry = () => window.history.state as Entry | null;

function readPath() {
  const { pathname, search, hash } = window.location;
  return { pathname, search, hash };
}

function currentLocation(): Location {
  const entry = readEntry();
  return { ...newLocation(readPath(), entry?.usr), key: entry?.key ?? 'default' };
}

function newLocation(path: Partial<Location>, state: unknown = null): Location {
  const { pathname = '/', search = '', hash = '' } = path;
  return { pathname, search, hash, state, key: Math.random().toString(36).slice(2, 10) };
}

const entryFor = ({ state, key }: Location, idx: number): Entry => ({ usr: state, key, idx });
