import { createHash } from 'node:crypto';
import type { Db } from '../database/database.ts';
import { refuse } from './refusal.ts';

/** A request that its device may send more than once. */
export interface RepeatableRequest {
  /** The device's key for it, together with whose it is and where it was sent. */
  id: string;
  body: unknown;
}

const lifetimeMs = 24 * 60 * 60 * 1000;

/** What was booked, under the keys that devices gave their requests: the same one is never booked again. */
export class AnsweredRequests {
  readonly #statements;

  constructor(db: Db) {
    db.exec(`
      create table if not exists answered_requests (
        id text primary key, body text not null, answer text, at integer not null
      );
      create index if not exists answered_requests_at on answered_requests (at);
    `);
    this.#statements = {
      find: db.prepare('select body, answer from answered_requests where id = ? and at > ?'),
      put: db.prepare('insert or replace into answered_requests values (?, ?, ?, ?)'),
      forget: db.prepare('delete from answered_requests where at <= ?'),
      changes: db.prepare('select total_changes() as count'),
    };
  }

  /** Answers a known request as the first time. Belongs into the transaction that `book` writes in. */
  once(request: RepeatableRequest | undefined, book: () => unknown): unknown {
    if (!request) return book();
    const { find, put } = this.#statements;
    const now = Date.now();
    const body = hashOf(request.body);
    const known = find.get(request.id, now - lifetimeMs) as
      | { body: string; answer: string | null }
      | undefined;
    if (known) {
      if (known.body !== body) throw refuse.conflict('Este envio já foi usado para outra coisa.');
      return known.answer === null ? undefined : JSON.parse(known.answer);
    }

    const changesBefore = this.#changes();
    const answer = book();
    // What only asked can be asked again.
    if (this.#changes() > changesBefore) {
      put.run(request.id, body, answer === undefined ? null : JSON.stringify(answer), now);
    }
    return answer;
  }

  forgetOld() {
    this.#statements.forget.run(Date.now() - lifetimeMs);
  }

  #changes(): number {
    return (this.#statements.changes.get() as { count: number }).count;
  }
}

function hashOf(body: unknown): string {
  return createHash('sha256')
    .update(JSON.stringify(body) ?? '')
    .digest('base64url');
}
