import { abortLeaveSignals, focusNextScreenTitle } from '@torvi/ui';
import {
  createPath,
  type Location,
  type NavigateOptions,
  NavigationType,
  type Navigator,
  parsePath,
  type To,
} from 'react-router';
import { closeTopSheetOrMenu, isSheetOrMenuOpen } from '../browser/sheets.ts';
import { isOwn, pageOwnerKey } from '../platform/pageOwner.ts';
import { keepInHistory } from './interruptedWork.ts';
import { paths } from './paths.ts';

/** Navigation to a URL of the app. */
export interface Move {
  location: Location;
  type: NavigationType;
  options?: NavigateOptions | undefined;
}

export interface AppHistory extends Navigator {
  last: () => Move;
  /**
   * Calls `hear` at each navigation, before the new page is rendered. `left` is the previous navigation. Returns a
   * function that stops listening.
   */
  subscribe: (hear: (left: Move) => void) => () => void;
}

/** State that the browser stores with each history entry. `idx` is the number of entries since the app's first page. */
interface Entry {
  usr: unknown;
  key: string;
  idx: number;
  /** Unsaved work of the page, from `keepInHistory`. */
  work?: { owner?: unknown };
}

/**
 * Function that can stop a navigation. Undefined: the navigation goes on at once. Otherwise the promise tells whether
 * to go on.
 */
type Hold = (next: Location, type: NavigationType) => Promise<boolean> | undefined;

const holds = new Set<Hold>();

/**
 * Adds a function that can stop navigation, for screens with unsaved work. Returns a function that removes it, and
 * tells whether it was still active.
 */
export function addNavigationBlocker(hold: Hold): () => boolean {
  holds.add(hold);
  return () => holds.delete(hold);
}

/** Tells whether a navigation blocker is still active. `leaveWithoutAsking` removes all of them. */
export const isBlockerActive = (hold: Hold) => holds.has(hold);

/**
 * Creates the history for React Router. It asks the navigation blockers before the user leaves a page, and makes the
 * back button close an open sheet first.
 */
export function createAppHistory(): AppHistory {
  const listeners = new Set<(left: Move) => void>();
  if (!readEntry()) window.history.replaceState(entryFor(newLocation(readPath()), 0), '');
  let last: Move = { location: currentLocation(), type: NavigationType.Pop };
  let place = readEntry()?.idx ?? 0;
  /**
   * Reason for the next `popstate` event if the app has caused it.
   * - `undone`: return to the current page.
   * - `to sheet`: return to the current page, then close the open sheet.
   * - `granted`: continue, because the user has agreed to leave.
   * - `own`: call of `go`.
   */
  let awaited: 'undone' | 'to sheet' | 'granted' | 'own' | undefined;
  const writes: (() => void)[] = [];

  /** Writes pending history entries, once the browser is back at the entry of the current page. */
  function writeEntries() {
    while (writes.length > 0 && (readEntry()?.idx ?? place) === place) writes.shift()?.();
  }

  function show(next: Move) {
    const left = last;
    last = next;
    if (left.location.pathname !== next.location.pathname) {
      abortLeaveSignals();
      focusNextScreenTitle();
    }
    for (const hear of listeners) hear(left);
  }

  function go(to: To, state: unknown, type: NavigationType, options?: NavigateOptions) {
    const location = newLocation(typeof to === 'string' ? parsePath(to) : to, state);
    askFirst(location, type, () => {
      writes.push(() => {
        const isNew = type === NavigationType.Push;
        if (isNew) place += 1;
        const entry = { ...entryFor(location, place), ...(!isNew && workToHandOn(location)) };
        window.history[isNew ? 'pushState' : 'replaceState'](entry, '', createPath(location));
      });
      writeEntries();
      show({ location, type, options });
    });
  }

  /**
   * Handles the back and forward buttons. The browser has already changed the URL, so the app first returns to the
   * current page if it has to ask the user.
   */
  function follow() {
    const step = awaited;
    awaited = undefined;
    if (step === 'undone') return;
    if (step === 'to sheet') return closeTopSheetOrMenu();

    // Links to a section of the same page create history entries without `idx`.
    const idx = readEntry()?.idx ?? place + 1;
    const steps = idx - place;
    if (writes.length > 0 && steps !== 0) {
      // The user has pressed the back button again before the current page's history entry was written. The app returns
      // to the current page first, to write the entry.
      awaited = 'undone';
      window.history.go(-steps);
      return;
    }
    // The back button closes an open sheet before it leaves the page.
    if (!step && steps < 0 && isSheetOrMenuOpen()) {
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

/**
 * Asks the navigation blockers one after another, until one of them stops the navigation. The latest is asked first,
 * because it belongs to the page on screen. Undefined: the navigation goes on at once.
 */
function ask(
  next: Location,
  type: NavigationType,
  asked = new Set<Hold>(),
): Promise<boolean> | undefined {
  for (const hold of [...holds].reverse()) {
    if (asked.has(hold)) continue;
    asked.add(hold);
    const answer = hold(next, type);
    if (!answer) continue;
    return answer.then(async (mayGo) => mayGo && ((await ask(next, type, asked)) ?? true));
  }
  return undefined;
}

/**
 * Removes all navigation blockers and calls `goOn`. For leaving a page after its work was saved, deleted or discarded.
 */
export function leaveWithoutAsking<Way>(goOn: () => Way): Way {
  holds.clear();
  keepInHistory(window.location.pathname);
  return goOn();
}

/** Asks the user about unsaved work, as before a navigation to this path. Returns whether to go on. */
export const confirmLeavingFor = async (pathname: string): Promise<boolean> =>
  (await ask(newLocation({ pathname }), NavigationType.Push)) ?? true;

function askFirst(next: Location, type: NavigationType, goOn: () => void) {
  const answer = ask(next, type);
  if (answer) void answer.then((mayGo) => mayGo && goOn());
  else goOn();
}

/**
 * Returns the unsaved work of the current history entry if the sign-in page replaces the entry, or is replaced. So the
 * work is still there when the same user has signed in, even if the browser closes the sign-in page meanwhile.
 */
function workToHandOn({ pathname }: Location): Pick<Entry, 'work'> {
  const isSignIn = [window.location.pathname, pathname].includes(paths.login);
  const { work } = readEntry() ?? {};
  const isOfOther = pageOwnerKey() && !isOwn(work);
  return isSignIn && work && !isOfOther ? { work } : {};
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
