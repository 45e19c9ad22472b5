import { createHash } from 'node:crypto';
import { askAgainMs } from '@torvi/contracts';
import { Collection, type Stored } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

/** One press of a button, which its device sends again until it has heard the answer. */
export interface RetriedRequest {
  /** Nobody can guess it: whoever knows it has made the press. */
  id: string;
  /** What was sent, as one short text. */
  words: string;
  /** Its words or its answer open something: they are not written down. */
  isSecret: boolean;
  /** Where it was done, if in a store: it is forgotten with that one. */
  companyId?: string | null;
}

interface Answered {
  words: string;
  answer?: unknown;
  /** What the answer did to the sign-in of the device. */
  newToken?: string | null | undefined;
}

interface Recent extends Answered {
  until: number;
}

interface Written extends Stored, Answered {
  companyId: string | null;
  writtenAt: number;
}

const written = new Collection('presses', {
  columns: ({ writtenAt }: Written) => ({ writtenAt }),
  indexes: [['writtenAt']],
});
const recentMs = 60_000;

/** What was done, under the keys that devices gave their presses: none is ever done twice. */
export class AnsweredRequests {
  readonly #db: Db;
  readonly #countChanges;
  /** The answers of the last minute, the oldest first: also those that nobody may write down. */
  readonly #recent = new Map<string, Recent>();
  readonly #underWay = new Map<string, Promise<unknown>>();

  constructor(db: Db) {
    this.#db = db;
    db.exec('drop table if exists answered_presses');
    this.#countChanges = db.prepare('select total_changes() as count');
  }

  /** A press that comes again waits for the call that is still being worked on. */
  async oneAtATime<Result>(id: string, work: () => Promise<Result>): Promise<Result> {
    const working = (this.#underWay.get(id) ?? Promise.resolve()).then(work);
    const done = working.catch(() => {});
    this.#underWay.set(id, done);
    try {
      return await working;
    } finally {
      if (this.#underWay.get(id) === done) this.#underWay.delete(id);
    }
  }

  find(id: string): Answered | undefined {
    const recent = this.#recent.get(id);
    if (recent && recent.until > Date.now()) return recent;
    return written.get(this.#db, id);
  }

  /** Writes down what `act` answers. Belongs into the transaction that it writes in. */
  answer(press: RetriedRequest | undefined, act: () => unknown): unknown {
    if (!press || press.isSecret) return act();
    const changesBefore = this.#changes();
    const answer = act();
    // What only asked can be asked again.
    if (this.#changes() > changesBefore) {
      const { id, words, companyId = null } = press;
      written.put(this.#db, { id, words, companyId, answer, writtenAt: Date.now() });
    }
    return answer;
  }

  /** Call it once everything is booked. */
  keep(id: string, answered: Answered) {
    const now = Date.now();
    for (const [oldest, { until }] of this.#recent) {
      if (until > now) break;
      this.#recent.delete(oldest);
    }
    this.#recent.set(id, { ...answered, until: now + recentMs });
  }

  /** A last try may begin at the end of that time, and take as long again. */
  forgetOld() {
    const before = Date.now() - 2 * askAgainMs;
    for (const { id } of written.find(this.#db, { writtenAt: { before } })) {
      written.remove(this.#db, id);
    }
  }

  #changes(): number {
    return (this.#countChanges.get() as { count: number }).count;
  }
}

export function hashOf(text: string): string {
  return createHash('sha256').update(text).digest('base64url');
}
