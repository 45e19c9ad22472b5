import { toast } from '@torvi/ui';
import { newLocalId } from '../browser/newLocalId.ts';
import { deviceStorage } from '../platform/deviceStorage.ts';
import { appName } from '../platform/settings.ts';
import { pageOwner } from '../session/pageOwner.ts';

/** A write that the server hasn't answered. The device keeps it until then, or until its user has been told. */
interface UnansweredWrite {
  key: string;
  /** Browser tab that has sent it. */
  tab: string;
  /** User and store. */
  owner: string;
  /** Title of the page that it was sent from, such as the name of a customer. */
  page: string;
}

const prefix = 'tv.write.';
const thisTab = prefix + newLocalId();
// Tells other tabs that this one is still open. Pages that were not opened over a secure connection have no locks.
void globalThis.navigator?.locks?.request(thisTab, () => new Promise(() => {}));

/** Writes of this tab that wait for their answer, by their mutation. */
const waiting = new Map<object, UnansweredWrite>();

let tell: ((write: UnansweredWrite) => void) | undefined;

/** Notes a write on the device: the app may be closed before its answer comes. */
export function noteWrite(mutation: object) {
  const owner = pageOwner();
  if (!owner || waiting.has(mutation)) return;
  const page = document.title.replace(` | ${appName}`, '');
  const write = { key: prefix + newLocalId(), tab: thisTab, owner, page };
  waiting.set(mutation, write);
  deviceStorage.set(write.key, JSON.stringify(write));
}

/**
 * Ends the wait for an answer. Returns true where the outcome is unknown: the user is told so, or will be after the next
 * sign-in.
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
 * Tells the signed-in user which of their writes may not have been saved, also those of an app that was closed. Each
 * message stays until the user closes it. Returns how to stop.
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
    // Not closed by the user, who is told again after the next sign-in.
    told.clear();
    for (const id of ids) toast.dismiss(id);
  };
}

const forget = ({ key }: UnansweredWrite) => deviceStorage.set(key, null);

/** Writes of the signed-in user whose answer no open tab waits for. */
async function abandonedWrites(): Promise<UnansweredWrite[]> {
  const writes = deviceStorage
    .keys(prefix)
    .map((key): UnansweredWrite => JSON.parse(deviceStorage.get(key) ?? '{}'))
    .filter(({ owner }) => owner === pageOwner());
  if (writes.length === 0) return [];
  const { held = [] } = (await globalThis.navigator?.locks?.query()) ?? {};
  const isAwaited = ({ key, tab }: UnansweredWrite) =>
    tab === thisTab
      ? [...waiting.values()].some((write) => write.key === key)
      : held.some(({ name }) => name === tab);
  // Another tab may have had its answer meanwhile.
  return writes.filter((write) => !isAwaited(write) && deviceStorage.get(write.key) !== null);
}
