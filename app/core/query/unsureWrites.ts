import { toast } from '@torvi/ui';
import { newLocalId } from '../browser/newLocalId.ts';
import { interruptedWrite } from '../navigation/interruptedWork.ts';
import { deviceStorage } from '../platform/deviceStorage.ts';
import { isOwn, pageOwnerKey } from '../platform/pageOwner.ts';
import { appName } from '../platform/settings.ts';

/**
 * Write that the server hasn't answered. Kept on the device until the answer arrives, or until the user has closed the
 * message about it.
 */
interface UnansweredWrite {
  key: string;
  /** Browser tab that sent the write. */
  tab: string;
  /** User and store that the write belongs to. */
  owner: string;
  /** Title of the page that the write was sent from, such as a customer's name. */
  page: string;
}

const prefix = 'tv.write.';
const thisTab = prefix + newLocalId();
// Holds a lock while this tab is open. Other tabs then know that this tab still waits for its answers. Browsers offer
// locks only to pages opened over HTTPS.
void globalThis.navigator?.locks?.request(thisTab, () => new Promise(() => {}));

/** Writes of this tab that wait for an answer, by their mutation. */
const waiting = new Map<object, UnansweredWrite>();

let tell: ((write: UnansweredWrite) => void) | undefined;

/** Saves a write on the device, because the app may be closed before the answer arrives. */
export function noteWrite(mutation: object) {
  const owner = pageOwnerKey();
  if (!owner || waiting.has(mutation)) return;
  const page = document.title.replace(` | ${appName}`, '');
  const write = { key: prefix + newLocalId(), tab: thisTab, owner, page };
  waiting.set(mutation, write);
  deviceStorage.set(write.key, JSON.stringify(write));
}

/** Returns the key of this tab's latest write that waits for an answer. */
export const latestWrite = (): string | undefined => [...waiting.values()].at(-1)?.key;

/**
 * Ends the wait for an answer. Returns true if it is unknown whether the data was saved. The user is then told so, at
 * the latest after the next sign-in.
 */
export function settleWrite(mutation: object, isUnknown = false): boolean {
  const write = waiting.get(mutation);
  waiting.delete(mutation);
  if (!write) return false;
  if (isUnknown) tell?.(write);
  else forget(write);
  return isUnknown;
}

/**
 * Tells the signed-in user which writes may not have been saved, including those sent before the app was closed. Each
 * message stays until the user closes it. Returns a function that closes the messages and shows no new ones.
 */
export function tellUnsureWrites(): () => void {
  const told = new Map<string, UnansweredWrite[]>();
  tell = (write) => {
    const { page, tab } = write;
    const id = prefix + page;
    told.set(id, [...(told.get(id) ?? []), write]);
    toast.warning(`${page}: confira se foi salvo`, {
      id,
      description:
        tab === thisTab
          ? 'Sem resposta do servidor.'
          : `O ${appName} fechou antes da resposta do servidor.`,
      duration: Number.POSITIVE_INFINITY,
      onClose() {
        told.get(id)?.forEach(forget);
        told.delete(id);
      },
    });
  };
  void abandonedWrites().then((writes) => {
    for (const write of writes) tell?.(write);
  });
  return () => {
    tell = undefined;
    const ids = [...told.keys()];
    // Cleared before the messages are closed, because `onClose` would otherwise delete their writes. The user sees the
    // messages again after the next sign-in.
    told.clear();
    for (const id of ids) toast.dismiss(id);
  };
}

/** Deletes a write from the device, so that the user gets no message about it. */
export const forgetWrite = (key: string) => deviceStorage.set(key, null);

const forget = ({ key }: UnansweredWrite) => forgetWrite(key);

/** Returns the signed-in user's writes that no open tab is waiting for. */
async function abandonedWrites(): Promise<UnansweredWrite[]> {
  const writes = deviceStorage
    .keys(prefix)
    .map((key): UnansweredWrite => JSON.parse(deviceStorage.get(key) ?? '{}'))
    .filter(isOwn);
  if (writes.length === 0) return [];
  const { held = [] } = (await globalThis.navigator?.locks?.query()) ?? {};
  const isAwaited = ({ key, tab }: UnansweredWrite) =>
    tab === thisTab
      ? [...waiting.values()].some((write) => write.key === key)
      : held.some(({ name }) => name === tab);
  return writes.filter(
    (write) =>
      !isAwaited(write) &&
      // The form on this page restores its draft, and tells the user what isn't saved.
      write.key !== interruptedWrite() &&
      // Another tab may have received the answer meanwhile, and removed the write.
      deviceStorage.get(write.key) !== null,
  );
}
