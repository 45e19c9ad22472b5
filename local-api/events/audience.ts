import type { Context } from 'hono';
import { type SSEStreamingApi, streamSSE } from 'hono/streaming';
import type { StoredLink } from '../accounts/links.ts';
import { activeMember } from '../accounts/members.ts';
import { isRunning, sessions } from '../accounts/sessions.ts';
import type { Db } from '../database/database.ts';
import type { LiveEvent } from '../server/outbox.ts';

type Ticket = StoredLink<'live-events'>;

interface Listener {
  ticket: Ticket;
  stream: SSEStreamingApi;
  leave: () => void;
}

/** Time between heartbeat messages. Proxies close connections that are silent for longer. */
const heartbeatMs = 25_000;

/** The open pages that receive live events, each through a stream of its own. */
export class Audience {
  readonly #db: Db;
  readonly #listeners = new Set<Listener>();
  /** Time of each store's latest event, whether or not a page was open. In milliseconds since the server's start. */
  readonly #toldAt = new Map<string, number>();

  constructor(db: Db) {
    this.#db = db;
  }

  /** Ids of all stores that are open on at least one page. */
  get storeIds(): string[] {
    return [...new Set(Array.from(this.#listeners, ({ ticket }) => ticket.companyId))];
  }

  /**
   * Opens an event stream. It ends when the page closes, when the server stops, or soon after the user loses access.
   */
  admit(c: Context, ticket: Ticket): Response {
    // Tells proxies such as nginx to pass on each event at once. Otherwise they would wait for the end of the response,
    // which may take hours.
    c.header('x-accel-buffering', 'no');
    return streamSSE(c, (stream) => this.#listen(stream, ticket));
  }

  deliver(events: readonly LiveEvent[]) {
    for (const event of events) {
      this.#toldAt.set(event.storeId, performance.now());
      for (const { ticket, stream, leave } of this.#listeners) {
        const isMeant = event.userId === undefined || event.userId === ticket.userId;
        if (event.storeId !== ticket.companyId || !isMeant) continue;
        // Users who have lost access get only the event `member.updated`, which makes their page check the access.
        const mayHear = event.name === 'member.updated' || mayListen(this.#db, ticket);
        if (!mayHear) leave();
        else void stream.writeSSE({ event: event.name, data: JSON.stringify(event.data) });
      }
    }
  }

  #listen(stream: SSEStreamingApi, ticket: Ticket): Promise<void> {
    return new Promise((end) => {
      const heartbeat = setInterval(() => {
        // Checks only the user of this stream, because thousands of streams may be open.
        if (mayListen(this.#db, ticket)) void stream.write(':\n\n');
        else listener.leave();
      }, heartbeatMs);
      const listener: Listener = {
        ticket,
        stream,
        leave: () => {
          clearInterval(heartbeat);
          this.#listeners.delete(listener);
          end();
        },
      };
      stream.onAbort(listener.leave);
      this.#listeners.add(listener);
      const toldAt = this.#toldAt.get(ticket.companyId);
      const quietMs = toldAt && Math.round(performance.now() - toldAt);
      void stream.writeSSE({ event: 'ready', data: JSON.stringify({ quietMs }) });
    });
  }
}

/** Tells whether the device is still signed in and its user still an active member of the store. */
export function mayListen(db: Db, { sessionId, userId, companyId }: Ticket): boolean {
  const session = sessions.get(db, sessionId);
  return session !== undefined && isRunning(session) && !!activeMember(db, userId, companyId);
}
