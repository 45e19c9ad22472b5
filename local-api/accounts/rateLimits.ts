import { isIPv6 } from 'node:net';
import { countLabel } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { Call } from '../server/call.ts';
import { Refusal } from '../server/refusal.ts';
import { knownDeviceOf } from './knownDevices.ts';

interface Tries {
  count: number;
  lastAt: number;
  /** Timestamp in milliseconds until which further tries are refused. */
  until: number;
}

/** Key under which tries are counted, and number of tries that are allowed before the first waiting time. */
type Limit = readonly [who: string, free: number];

const longestWaitMs = 15 * 60_000;
const forgottenAfterMs = 60 * 60_000;

/** Slows down guessing: after a few tries, each further one doubles the waiting time, up to 15 minutes. */
class RateLimiter {
  readonly #tries = new Map<string, Tries>();

  /**
   * Counts a try. Throws during a waiting time. A try is counted before the password or code is checked, so that
   * parallel requests get no additional tries. Returns a callback to call if the try was right: it resets the `own`
   * count.
   */
  attempt(own: Limit, ...shared: readonly Limit[]): () => void {
    for (const [who] of [own, ...shared]) this.#demand(who);
    for (const limit of [own, ...shared]) this.#count(limit);
    return () => {
      this.#tries.delete(own[0]);
      // Shared counts aren't reset, only reduced by this try, because they also contain the wrong tries of other users.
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
 * Returns the client's IP address. Of an IPv6 address, only the first 48 bits are returned, because one internet
 * connection may use all addresses that begin with them.
 */
export function networkOf({ client: { ip } }: Pick<Call, 'client'>): string {
  if (!isIPv6(ip) || /^::ffff:/i.test(ip)) return ip;
  const [start = [], end = []] = ip.split('::').map((part) => part.split(':').filter(Boolean));
  const zeros = Array(8 - start.length - end.length).fill('0');
  return [...start, ...zeros, ...end].slice(0, 3).join(':');
}

/**
 * Limits attempts to guess a password or code. Returns a callback to call if the attempt was right.
 *
 * On a device on which the user has signed in before, attempts are counted separately, so that strangers can't block
 * the user there. On all other devices, attempts are counted by account, by network, and by account and network
 * together.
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
  // This limit is higher, because many people may share one network.
  const ofNetwork: Limit = [`from ${network}`, 30];
  return patience.attempt([`${account} from ${network}`, 5], ofNetwork, [account, 100]);
}

/** Limits e-mails to one address and from one network, so that nobody can flood a mailbox or a store's log. */
export function limitMails(call: Call, email: string) {
  rateLimiterOf(call.db).attempt([`mail to ${email}`, 5], [`mails from ${networkOf(call)}`, 30]);
}

/** Limits sign-ups of new stores: after 10 from one network, each further one has to wait. */
export function limitNewStores(call: Call) {
  rateLimiterOf(call.db).attempt([`stores of ${networkOf(call)}`, 10]);
}
