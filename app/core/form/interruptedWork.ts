import { pageOwnerKey } from '../session/pageOwner.ts';
import type { FormDraft } from './useForm.ts';

interface InterruptedWork {
  path: string;
  /** User and store that the form belonged to. */
  owner: ReturnType<typeof pageOwnerKey>;
  draft: FormDraft<object>;
}

/** Draft with unsaved changes from a session that has ended. Restored when the user signs in again on the same page. */
let ofEndedSession: InterruptedWork | undefined;

/** Keeps a draft until the next sign-in on this page. Undefined: deletes the kept draft. */
export function keepForSignIn(path: string, draft?: FormDraft<object>) {
  ofEndedSession = draft && { path, owner: pageOwnerKey(), draft };
}

/**
 * Saves a draft in the tab's history entry, which remains when the browser closes the page and opens it again.
 * Undefined: deletes the saved draft.
 */
export function keepInHistory(path: string, draft?: FormDraft<object>) {
  // If the user has already gone to another page, the history entry belongs to that page, and must not be changed.
  if (location.pathname !== path) return;
  const { work, ...entry } = readEntry();
  if (!work && !draft) return;
  const next = draft ? { ...entry, work: { path, owner: pageOwnerKey(), draft } } : entry;
  try {
    history.replaceState(next, '');
  } catch {
    // Browsers refuse history entries of several megabytes. Such a draft is lost when its page closes.
  }
}

let wasFound = false;

/** Returns the unfinished draft of the form on this path, if it belongs to the same user and store. */
export function findInterrupted(path: string): FormDraft<object> | undefined {
  const isOurs = (work?: InterruptedWork) => work?.path === path && work.owner === pageOwnerKey();
  const found = [ofEndedSession, readEntry().work].find(isOurs);
  wasFound ||= found !== undefined;
  return found?.draft;
}

/**
 * Removes the restored draft after a screen has failed, because a draft from an older version of the app may be the
 * cause. A draft that no screen has read yet stays.
 */
export function dropFailedDraft() {
  if (wasFound) keepInHistory(location.pathname);
}

const readEntry = (): { work?: InterruptedWork } => history.state ?? {};
