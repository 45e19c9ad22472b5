import { createHash } from 'node:crypto';
import type { Db } from '../database/database.ts';

/** One press of a button, which its device sends again until it has heard the answer. */
export interface Press {
  /** Nobody can guess it: whoever knows it has made the press. */
  id: string;
  /** What was sent, as one short text. */
  words: string;
  /** Its words or its answer open something: they are not written down. */
  isSecret: boolean;
}

interface Answered {
  words: string;
  answer: unknown;
  /** What the answer did to the sign-in of the device. */
  newToken?: string | null | undefined;
}

interface Recent extends Answered {
  until: number;
}

/** As many as ever come in while a device may still ask again. */
const kept = 20_000;
const recentMs = 60_000;

/** What was done, under the keys that devices gave their presses: none is ever done twice. */
export class AnsweredPresses {
  readonly #statements;
  /** The answers of the last minute, the oldest first: also those that nobody may write down. */
  readonly #recent = new Map<string, Recent>();
  readonly #underWay = new Map<string, Promise<unknown>>();

  constructor(db: Db) {
    db.exec(`
      drop table if exists answered_requests;
      create table if not exists answered_presses (
        number integer primary key, id text not null unique, words text not null, answer text
      );
    `);
    this.#statements = {
      find: db.prepare('select words, answer from answered_presses where id = ?'),
      put: db.prepare('insert into answered_presses (id, words, answer) values (?, ?, ?)'),
      forget: db.prepare(
        'delete from answered_presses where number <= (select max(number) from answered_presses) - ?',
      ),
      changes: db.prepare('select total_changes() as count'),
    };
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
    const row = this.#statements.find.get(id) as
      | { words: string; answer: string | null }
      | undefined;
    return row && { ...row, answer: row.answer === null ? undefined : JSON.parse(row.answer) };
  }

  /** Writes down what `act` answers. Belongs into the transaction that it writes in. */
  answer(press: Press | undefined, act: () => unknown): unknown {
    if (!press || press.isSecret) return act();
    const changesBefore = this.#changes();
    const answer = act();
    // What only asked can be asked again.
    if (this.#changes() > changesBefore) {
      const text = answer === undefined ? null : JSON.stringify(answer);
      this.#statements.put.run(press.id, press.words, text);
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

  forgetOld() {
    this.#statements.forget.run(kept);
  }

  #changes(): number {
    return (this.#statements.changes.get() as { count: number }).count;
  }
}

export function hashOf(text: string): string {
  return createHash('sha256').update(text).digest('base64url');
}
