import { leaveSignal, toast } from '@torvi/ui';
import { ApiError, errorMessage, isRefusal, UnknownOutcome } from '../api/errors.ts';
import { isChangedMeanwhile } from '../api/seenValues.ts';
import { wasToldToWaitSince } from '../api/waitingNotice.ts';
import { newLocalId } from '../browser/newLocalId.ts';
import { isPageHidden } from '../browser/pageVisibility.ts';
import { interruptedWrite } from '../navigation/interruptedWork.ts';
import { deviceStorage } from '../platform/deviceStorage.ts';
import { isOwn, pageOwnerKey } from '../platform/pageOwner.ts';
import { appName } from '../platform/settings.ts';

/**
 * Write that the user may wrongly believe to be saved. Kept on the device until the server has saved it, or until the
 * user has closed the message about it.
 */
interface UnsureWrite {
  key: string;
  /** Browser tab that sent the write. */
  tab: string;
  /** User and store that the write belongs to. */
  owner: string;
  /** Title of the page that the write was sent from, such as a customer's name. */
  page: string;
  /** Page or record that the write is about. Absent: an older version of the app has kept the write. */
  subject?: string;
  /** What the message tells the user. Absent: a tab waits for the answer, or was closed before the answer came. */
  failure?: { reason: string; isRefusal: boolean };
}

interface WaitingWrite {
  write: UnsureWrite;
  /** `performance.now()` when the user sent the write. */
  sentAt: number;
  /** Signal that aborts when the user leaves the page or sheet. */
  left?: AbortSignal;
  /** Earlier writes of the same subject that the server has refused. */
  refusedBefore: UnsureWrite[];
}

const prefix = 'tv.write.';
const thisTab = prefix + newLocalId();
// Holds a lock while this tab is open. Other tabs then know that this tab still waits for its answers. Browsers offer
// locks only to pages opened over HTTPS.
void globalThis.navigator?.locks?.request(thisTab, () => new Promise(() => {}));

/** Writes of this tab that wait for an answer, by their mutation or another object that stands for them. */
const waiting = new Map<object, WaitingWrite>();

/** Shows the messages about the kept writes. Undefined: nobody is signed in. */
let showMessages: (() => void) | undefined;

/**
 * Saves a write on the device, because the app may be closed before the answer arrives. `subject`: page or record that
 * the write is about. Once this write is saved, messages about earlier refusals for the same subject disappear.
 */
export function noteWrite(id: object, subject = location.pathname) {
  const owner = pageOwnerKey();
  if (!owner || waiting.has(id)) return;
  const page = document.title.replace(` | ${appName}`, '');
  const write = { key: prefix + newLocalId(), tab: thisTab, owner, page, subject };
  const refusedBefore = keptWrites().filter(
    ({ failure, subject: refused }) => failure?.isRefusal && refused === subject,
  );
  const sent: WaitingWrite = { write, sentAt: performance.now(), refusedBefore };
  waiting.set(id, sent);
  // Gets the signal only after the click has been handled, because the click may close a sheet.
  setTimeout(() => {
    sent.left = leaveSignal();
  });
  keep(write);
}

/** Returns the key of this tab's latest write that waits for an answer. */
export const latestWrite = (): string | undefined => [...waiting.values()].at(-1)?.write.key;

interface Failure {
  error: unknown;
  /** Whether the screen already shows the failure. */
  isShown?: boolean;
  /** Text for the user. Absent: the message of `error`. */
  reason?: string;
}

/**
 * Ends the wait for an answer. Absent `failure`: the write is saved. Returns true if a message tells the user about the
 * failure, and stays until the user closes it. Otherwise the caller has to tell the user.
 */
export function settleWrite(id: object, failure?: Failure): boolean {
  const sent = waiting.get(id);
  if (!sent) return false;
  waiting.delete(id);
  const { write, refusedBefore } = sent;
  const message = failure && lastingMessage(sent, failure);
  for (const { key } of failure ? [write] : [write, ...refusedBefore]) forgetWrite(key);
  if (message) keep({ ...write, failure: message });
  showMessages?.();
  // On the sign-in page, the caller tells the user why this page has opened. The message follows after the sign-in.
  const isSessionOver = failure?.error instanceof ApiError && failure.error.status === 401;
  // The device keeps nothing if its storage is full or blocked.
  const isKept = deviceStorage.get(write.key) !== null;
  return isKept && !isSessionOver;
}

/** Returns the content of a message that stays until the user closes it. Undefined: no such message is needed. */
function lastingMessage(
  { left, sentAt }: WaitingWrite,
  { error, isShown, reason = lastingReason(error) }: Failure,
): UnsureWrite['failure'] {
  if (error instanceof UnknownOutcome) {
    return { reason: 'Sem resposta do servidor.', isRefusal: false };
  }
  // The user may miss a message that disappears after some seconds: after leaving the page or sheet, while the app is
  // hidden, or after reading that the app waits for the server.
  const isLate = left?.aborted || isPageHidden() || wasToldToWaitSince(sentAt);
  return isLate && !isShown ? { reason, isRefusal: isRefusal(error) } : undefined;
}

/** Returns a reason that doesn't repeat the name of the record, because the message begins with it. */
const lastingReason = (error: unknown) =>
  isChangedMeanwhile(error)
    ? 'Algo mudou enquanto isso. Confira e, se ainda for o caso, repita.'
    : errorMessage(error);

/**
 * Tells the signed-in user which writes weren't saved, or may not have been, including those sent before the app was
 * closed. Each message stays until the user closes it. Returns a function that closes the messages and shows no new
 * ones.
 */
export function tellUnsureWrites(): () => void {
  /** Descriptions of the messages on screen, by title. */
  const shown = new Map<string, string>();

  function close(title: string) {
    shown.delete(title);
    toast.dismiss(prefix + title);
  }

  function show() {
    const failed = keptWrites().filter(({ failure }) => failure);
    const titles = new Set(failed.map(titleOf));
    for (const title of shown.keys()) if (!titles.has(title)) close(title);
    for (const title of titles) {
      const writes = failed.filter((write) => titleOf(write) === title);
      const description = [...new Set(writes.map(({ failure }) => failure?.reason))].join(' ');
      if (shown.get(title) === description) continue;
      shown.set(title, description);
      const tell = writes[0]?.failure?.isRefusal ? toast.error : toast.warning;
      tell(title, {
        id: prefix + title,
        description,
        duration: Number.POSITIVE_INFINITY,
        onClose() {
          // False if the app has closed the message. The user sees it again after the next sign-in.
          if (!shown.delete(title)) return;
          // Writes that still wait for an answer have no failure yet.
          for (const write of keptWrites())
            if (write.failure && titleOf(write) === title) forgetWrite(write.key);
        },
      });
    }
  }

  // Another tab has changed its writes, or the user has closed a message there.
  const follow = ({ key }: StorageEvent) => key?.startsWith(prefix) && show();
  showMessages = show;
  addEventListener('storage', follow);
  void noteAbandonedWrites().then(() => showMessages?.());
  return () => {
    showMessages = undefined;
    removeEventListener('storage', follow);
    for (const title of shown.keys()) close(title);
  };
}

const titleOf = ({ page, failure }: UnsureWrite) =>
  `${page}: ${failure?.isRefusal ? 'não foi salvo' : 'confira se foi salvo'}`;

const keep = (write: UnsureWrite) => deviceStorage.set(write.key, JSON.stringify(write));

/** Deletes a write from the device, so that the user gets no message about it. */
export const forgetWrite = (key: string) => deviceStorage.set(key, null);

/** Returns the signed-in user's writes that are kept on the device. */
const keptWrites = (): UnsureWrite[] =>
  deviceStorage
    .keys(prefix)
    .map((key) => JSON.parse(deviceStorage.get(key) ?? '{}'))
    .filter(isOwn);

/** Gives a message to the writes whose tab was closed before the answer came. */
async function noteAbandonedWrites() {
  const { held = [] } = (await globalThis.navigator?.locks?.query()) ?? {};
  for (const write of keptWrites()) {
    const isAwaited = write.tab === thisTab || held.some(({ name }) => name === write.tab);
    // The form on this page restores its draft, and tells the user what isn't saved.
    if (write.failure || isAwaited || write.key === interruptedWrite()) continue;
    const reason = `O ${appName} fechou antes da resposta do servidor.`;
    keep({ ...write, failure: { reason, isRefusal: false } });
  }
}
