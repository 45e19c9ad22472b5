import { isIPv6 } from 'node:net';
import { countLabel } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { Call } from '../server/call.ts';
import { Refusal } from '../server/refusal.ts';
import { knownDeviceOf } from './knownDevices.ts';

interface Tries {
  count: number;
  lastAt: number;
  /** Until when no further one is taken. */
  until: number;
}

/** Whose wrong tries are counted together, and how many of them are free. */
type Limit = readonly [who: string, free: number];

const longestWaitMs = 15 * 60_000;
const forgottenAfterMs = 60 * 60_000;

/** Slows down whoever guesses: after a few wrong tries each further one has to wait twice as long. */
class RateLimiter {
  readonly #tries = new Map<string, Tries>();

  /**
   * Counts a try before it is judged, so that many at once get no further than one after another. Call what
   * it returns when the try was right.
   */
  attempt(own: Limit, ...shared: readonly Limit[]): () => void {
    for (const [who] of [own, ...shared]) this.#demand(who);
    for (const limit of [own, ...shared]) this.#count(limit);
    return () => {
      this.#tries.delete(own[0]);
      // The wrong tries of others still count.
      for (const limit of shared) this.#count(limit, -1);
    };
  }

  forgetOld() {
    for (const [who, { lastAt }] of this.#tries) {
      if (lastAt + forgottenAfterMs < Date.now()) this.#tries.delete(who);
    }
  }

  #demand(who: string) {
    const waitMs = (this.#tries.get(who)?.until ?? 0) - Date.now();
    if (waitMs <= 0) return;
    const seconds = Math.ceil(waitMs / 1000);
    const wait =
      seconds > 90
        ? `${Math.ceil(seconds / 60)} minutos`
        : countLabel(seconds, 'segundo', 'segundos');
    throw new Refusal(429, 'RATE_LIMITED', `Muitas tentativas. Espere ${wait} e tente de novo.`);
  }

  #count([who, free]: Limit, by: 1 | -1 = 1) {
    const now = Date.now();
    const count = (this.#tries.get(who)?.count ?? 0) + by;
    const waitMs = count < free ? 0 : Math.min(15_000 * 2 ** (count - free), longestWaitMs);
    this.#tries.set(who, { count, lastAt: now, until: now + waitMs });
  }
}

const patiences = new WeakMap<Db, RateLimiter>();

export function rateLimiterOf(db: Db): RateLimiter {
  const patience = patiences.get(db) ?? new RateLimiter();
  patiences.set(db, patience);
  return patience;
}

/**
 * Whoever has an IPv6 connection may have all addresses that begin with the same 48 bits. IPv4 may come written as
 * IPv6.
 */
function networkOf({ client: { ip } }: Call): string {
  if (!isIPv6(ip) || /^::ffff:/i.test(ip)) return ip;
  const [start = [], end = []] = ip.split('::').map((part) => part.split(':').filter(Boolean));
  const zeros = Array(8 - start.length - end.length).fill('0');
  return [...start, ...zeros, ...end].slice(0, 3).join(':');
}

/**
 * Takes a guess at a password or a code. Strangers who guess keep nobody out but themselves: each address has its own
 * tries, and a device on which the user was signed in before doesn't share any. Only many addresses together use up
 * those of an account, for other devices than hers.
 */
export function limitCredentialAttempts(
  call: Call,
  account: string,
  userId: string | undefined,
): () => void {
  const device = userId && knownDeviceOf(call, userId);
  const patience = rateLimiterOf(call.db);
  if (device) return patience.attempt([`${account} on ${device}`, 5]);
  const network = networkOf(call);
  // Many people may sit behind one address.
  const ofNetwork: Limit = [`from ${network}`, 30];
  return patience.attempt([`${account} from ${network}`, 5], ofNetwork, [account, 100]);
}

/** Nobody can fill a mailbox, or the log of a shop, by asking again and again. */
export function limitMails(call: Call, email: string) {
  rateLimiterOf(call.db).attempt([`mail to ${email}`, 5], [`mails from ${networkOf(call)}`, 30]);
}

/** Nobody can fill the house with stores. */
export function limitNewStores(call: Call) {
  rateLimiterOf(call.db).attempt([`stores of ${networkOf(call)}`, 10]);
}
