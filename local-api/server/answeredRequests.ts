import { createHash } from 'node:crypto';
import { countRetryMs } from '@torvi/contracts';
import { Collection, type Stored } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

/** A request that its device sends again, with the same key, until it gets a response. */
export interface RetriedRequest {
  /** Hash of method, URL and key. Nobody can guess the key, so only the same device can repeat the request. */
  id: string;
  /** Hash of the request's body. */
  words: string;
  /** Whether the request or its response contains secrets. If so, the response isn't stored in the database. */
  isSecret: boolean;
  /** Store in which the request was made. The stored response is deleted together with this store. */
  companyId?: string | null;
}

interface Answered {
  words: string;
  answer?: unknown;
  /** Session token that the device got. Null: it was signed out. Undefined: its session stayed as it was. */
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

/** Responses to earlier requests. A repeated request gets the same response, and isn't carried out a second time. */
export class AnsweredRequests {
  readonly #db: Db;
  readonly #countChanges;
  /**
   * Responses of the last minute that contain secrets or refuse a request that took too long, the oldest first. All
   * others are in the database.
   */
  readonly #recent = new Map<string, Recent>();
  readonly #underWay = new Map<string, Promise<unknown>>();

  constructor(db: Db) {
    this.#db = db;
    db.exec('drop table if exists answered_presses');
    this.#countChanges = db.prepare('select total_changes() as count');
  }

  /** Runs requests with the same id one after another, so that a repeated request waits for the first one. */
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

  /** Runs `act` and stores its result as the response. Must be called in the transaction in which `act` writes. */
  answer(request: RetriedRequest | undefined, act: () => unknown): unknown {
    if (!request || request.isSecret) return act();
    const changesBefore = this.#changes();
    const answer = act();
    // The response is stored only if the request has changed data. All other requests can simply be carried out again.
    if (this.#changes() > changesBefore) {
      const { id, words, companyId = null } = request;
      written.put(this.#db, { id, words, companyId, answer, writtenAt: Date.now() });
    }
    return answer;
  }

  /** Keeps a response in memory for a minute. Must be called after the request's transaction. */
  keepInMemory({ id, words }: RetriedRequest, answered: Omit<Answered, 'words'>) {
    const now = Date.now();
    for (const [oldest, { until }] of this.#recent) {
      if (until > now) break;
      this.#recent.delete(oldest);
    }
    this.#recent.set(id, { ...answered, words, until: now + recentMs });
  }

  /**
   * Deletes stored responses that no device can request any more. Devices repeat a request for up to `countRetryMs`.
   * Responses are kept for twice this time, because the last attempt may arrive late. Yields after each batch.
   */
  forgetOld(): Generator<void> {
    return written.removeWhere(this.#db, { writtenAt: { before: Date.now() - 2 * countRetryMs } });
  }

  #changes(): number {
    return (this.#countChanges.get() as { count: number }).count;
  }
}

export function hashOf(text: string): string {
  return createHash('sha256').update(text).digest('base64url');
}
