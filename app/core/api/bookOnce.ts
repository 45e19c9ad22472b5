import { newLocalId } from '../browser/newLocalId.ts';
import { apiOrigin } from '../platform/settings.ts';
import { isRefusal } from './errors.ts';

/** Past this, the same words more likely mean something new. */
const repeatMs = 10 * 60_000;

/** The last call to an address, while nobody knows whether the server has done what it asked. */
const unanswered = new Map<string, UnansweredCall>();

interface UnansweredCall {
  body: unknown;
  key: string;
  at: number;
  failure: unknown;
}

/**
 * The server keeps what it answers to a key, which must not be a way in: those of sign-ins, tickets and
 * invitations are new each time. Nor should it remember the password that ends a store.
 */
const isSecret = /\/api\/(auth\/|events\/|team\/invites$|company\/deletion$)/;

/** What these do depends on how things stand at that moment: each press asks anew, also after a lost answer. */
const asksAnew = /\/(favorite|generate|geocode-store|read-all|refresh|test|verify)$/;

/**
 * Sends a POST with a key by which the server knows it again, since browsers repeat a call by themselves when
 * the connection breaks. Each press of a button has its own key. Pressed again after a lost answer, with nothing
 * changed, it is still the same press. Callers that tell presses apart themselves bring their own key.
 */
export async function bookOnce<T>(
  url: string,
  body: unknown,
  send: (headers: Record<string, string>) => Promise<T>,
  ownKey?: string,
): Promise<T> {
  // The server of another origin may refuse headers that it does not know.
  if (apiOrigin !== location.origin || isSecret.test(url)) return send({});
  if (ownKey) return send({ 'idempotency-key': ownKey });

  const content = body instanceof FormData ? body : JSON.stringify(body);
  const last = unanswered.get(url);
  const isRepeat = last && last.body === content && Date.now() - last.at < repeatMs;
  const key = isRepeat ? last.key : newLocalId();
  unanswered.delete(url);
  try {
    return await send({ 'idempotency-key': key });
  } catch (failure) {
    const isUnsure = !isRefusal(failure) && !asksAnew.test(url);
    if (isUnsure) unanswered.set(url, { body: content, key, at: Date.now(), failure });
    throw failure;
  }
}

/** For a call that failed so, once it is found booked all the same: to say the same again means another one. */
export function foundBooked(failure: unknown) {
  for (const [url, call] of unanswered) if (call.failure === failure) unanswered.delete(url);
}

/**
 * After another write to the same record, what was asked of it before is asked anew: a bill that was paid and
 * reopened is to be paid again.
 */
export function forgetCallsTo(changedUrl: string) {
  const changed = `${changedUrl.split('?', 1)}/`;
  // It may have changed any record of its list.
  const batch = /^(.*\/)batch\/$/.exec(changed)?.[1];
  for (const url of unanswered.keys()) {
    // Of `/entries/1/pay` it is the entry, of `/entries` and `/products/import` whatever is in the list.
    const record = url.replace(/(\/api\/[^/]+\/.+)\/[^/]+$/, '$1').replace(/\/import$/, '');
    const isChanged = changed.startsWith(`${record}/`) || (batch && url.startsWith(batch));
    if (isChanged) unanswered.delete(url);
  }
}
