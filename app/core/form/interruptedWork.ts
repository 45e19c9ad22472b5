import { pageOwner } from '../session/pageOwner.ts';
import type { FormDraft } from './useForm.ts';

interface InterruptedWork {
  /** Path of the page that the form was on. */
  path: string;
  /** User and store that the form belonged to. */
  owner: ReturnType<typeof pageOwner>;
  draft: FormDraft<object>;
}

/** Work whose session has ended. A sign-in on the same page brings it back. */
let ofEndedSession: InterruptedWork | undefined;

/** Keeps a draft until the next sign-in on this page. Undefined: forgets it. */
export function keepForSignIn(path: string, draft?: FormDraft<object>) {
  ofEndedSession = draft && { path, owner: pageOwner(), draft };
}

/**
 * Writes a draft to the tab's history entry, where it survives when the browser closes the page and opens it again.
 * Undefined: removes it.
 */
export function keepInHistory(path: string, draft?: FormDraft<object>) {
  // The entry of the next page is there before the form has gone.
  if (location.pathname !== path) return;
  const { work, ...entry } = readEntry();
  if (!work && !draft) return;
  const next = draft ? { ...entry, work: { path, owner: pageOwner(), draft } } : entry;
  try {
    history.replaceState(next, '');
  } catch {
    // Browsers refuse entries of several megabytes. Such a draft is lost with its page.
  }
}

let wasFound = false;

/** Finds the draft that a form on this path was left with, by the same user in the same store. */
export function findInterrupted(path: string): FormDraft<object> | undefined {
  const isOurs = (work?: InterruptedWork) => work?.path === path && work.owner === pageOwner();
  const found = [ofEndedSession, readEntry().work].find(isOurs);
  wasFound ||= found !== undefined;
  return found?.draft;
}

/**
 * Removes a draft that was found by a screen which then failed: one from an older version of the app may be the reason.
 * It stays where the screen's code didn't load.
 */
export function dropFailedDraft() {
  if (wasFound) keepInHistory(location.pathname);
}

const readEntry = (): { work?: InterruptedWork } => history.state ?? {};
