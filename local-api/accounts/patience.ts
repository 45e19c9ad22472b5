import type { Db } from '../database/database.ts';
import { Refusal } from '../server/refusal.ts';

const freeTries = 5;
const longestWaitMs = 15 * 60_000;

/** Slows down whoever guesses: after a few wrong tries each further one has to wait twice as long. */
class Patience {
  readonly #failures = new Map<string, { count: number; until: number }>();

  demand(who: string) {
    const waitMs = (this.#failures.get(who)?.until ?? 0) - Date.now();
    if (waitMs <= 0) return;
    const seconds = Math.ceil(waitMs / 1000);
    const wait = seconds > 90 ? `${Math.ceil(seconds / 60)} minutos` : `${seconds} segundos`;
    throw new Refusal(429, 'RATE_LIMITED', `Muitas tentativas. Espere ${wait} e tente de novo.`);
  }

  failed(who: string) {
    const count = (this.#failures.get(who)?.count ?? 0) + 1;
    const waitMs =
      count < freeTries ? 0 : Math.min(15_000 * 2 ** (count - freeTries), longestWaitMs);
    this.#failures.set(who, { count, until: Date.now() + waitMs });
  }

  succeeded(who: string) {
    this.#failures.delete(who);
  }
}

const patiences = new WeakMap<Db, Patience>();

export function patienceOf(db: Db): Patience {
  const patience = patiences.get(db) ?? new Patience();
  patiences.set(db, patience);
  return patience;
}
