import type { Db } from '../database/database.ts';
import { Refusal } from '../server/refusal.ts';

interface Tries {
  count: number;
  lastAt: number;
  /** Until when no further one is taken. */
  until: number;
}

/** Many people may sit behind one address. */
const freeTries = { account: 5, address: 30 };
const longestWaitMs = 15 * 60_000;
const forgottenAfterMs = 60 * 60_000;

/**
 * Slows down whoever guesses, at one account or at many: after a few wrong tries each further one has to
 * wait twice as long.
 */
class Patience {
  readonly #tries = new Map<string, Tries>();

  /**
   * Counts a try before it is judged, so that many at once get no further than one after another. Call what
   * it returns when the try was right.
   */
  attempt(account: string, address: string): () => void {
    const ofAddress = `from ${address}`;
    this.#demand(account);
    this.#demand(ofAddress);
    this.#count(account, freeTries.account);
    this.#count(ofAddress, freeTries.address);
    return () => {
      this.#tries.delete(account);
      // Wrong tries at other accounts still count.
      this.#count(ofAddress, freeTries.address, -1);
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
    const wait = seconds > 90 ? `${Math.ceil(seconds / 60)} minutos` : `${seconds} segundos`;
    throw new Refusal(429, 'RATE_LIMITED', `Muitas tentativas. Espere ${wait} e tente de novo.`);
  }

  #count(who: string, free: number, by: 1 | -1 = 1) {
    const now = Date.now();
    const count = (this.#tries.get(who)?.count ?? 0) + by;
    const waitMs = count < free ? 0 : Math.min(15_000 * 2 ** (count - free), longestWaitMs);
    this.#tries.set(who, { count, lastAt: now, until: now + waitMs });
  }
}

const patiences = new WeakMap<Db, Patience>();

export function patienceOf(db: Db): Patience {
  const patience = patiences.get(db) ?? new Patience();
  patiences.set(db, patience);
  return patience;
}
