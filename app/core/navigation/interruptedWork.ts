import { isOwn, pageOwnerKey } from '../platform/pageOwner.ts';

interface InterruptedWork {
  path: string;
  /** User and store that the form belonged to. */
  owner: ReturnType<typeof pageOwnerKey>;
  /** Values of the form, as `usePageForm` saves them. */
  draft: object;
  /** Key of the unanswered write that was sending the draft. Absent: the draft wasn't being sent. */
  write?: string | undefined;
}

/**
 * Saves a draft in the tab's history entry, which remains when the browser closes the page and opens it again, and when
 * the user has to sign in again. Undefined: deletes the saved draft.
 */
export function keepInHistory(path: string, draft?: object, write?: string) {
  // If the user has already gone to another page, the history entry belongs to that page, and must not be changed.
  if (location.pathname !== path) return;
  const { work, ...entry } = readEntry();
  if (!work && !draft) return;
  const next = draft ? { ...entry, work: { path, owner: pageOwnerKey(), draft, write } } : entry;
  try {
    history.replaceState(next, '');
  } catch {
    // Browsers refuse history entries of several megabytes. Such a draft is lost when its page closes.
  }
}

let wasFound = false;

/** Returns the unfinished work in the form on this path, if it belongs to the same user and store. */
export function findInterrupted(path: string): InterruptedWork | undefined {
  const { work } = readEntry();
  if (work?.path !== path || !isOwn(work)) return undefined;
  wasFound = true;
  return work;
}

/** Returns the key of the write that was sending the draft of this page when the page was closed. */
export const interruptedWrite = (): string | undefined => readEntry().work?.write;

/**
 * Removes the restored draft after a screen has failed, because a draft from an older version of the app may be the
 * cause. A draft that no screen has read yet stays.
 */
export function dropFailedDraft() {
  if (wasFound) keepInHistory(location.pathname);
}

const readEntry = (): { work?: InterruptedWork } => history.state ?? {};
