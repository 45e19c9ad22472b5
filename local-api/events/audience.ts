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

/** Connections that stay silent for longer are cut on the way. */
const heartbeatMs = 25_000;

/** The open pages that listen for live events, each on a stream of its own. */
export class Audience {
  readonly #db: Db;
  readonly #listeners = new Set<Listener>();
  /** When each store was last told something, whether or not anybody listened. */
  readonly #toldAt = new Map<string, number>();

  constructor(db: Db) {
    this.#db = db;
  }

  /** The stores that someone has open. */
  get storeIds(): string[] {
    return [...new Set(Array.from(this.#listeners, ({ ticket }) => ticket.companyId))];
  }

  /** Opens a stream that lasts until the page or the server leaves. It soon ends for who loses access. */
  admit(c: Context, ticket: Ticket): Response {
    // A proxy that gathers answers before it passes them on would never pass this one on.
    c.header('x-accel-buffering', 'no');
    return streamSSE(c, (stream) => this.#listen(stream, ticket));
  }

  deliver(events: readonly LiveEvent[]) {
    for (const event of events) {
      this.#toldAt.set(event.storeId, performance.now());
      for (const { ticket, stream, leave } of this.#listeners) {
        const isMeant = event.userId === undefined || event.userId === ticket.userId;
        if (event.storeId !== ticket.companyId || !isMeant) continue;
        // Whoever lost access still hears of that, and of nothing else.
        const mayHear = event.name === 'member.updated' || mayListen(this.#db, ticket);
        if (!mayHear) leave();
        else void stream.writeSSE({ event: event.name, data: JSON.stringify(event.data) });
      }
    }
  }

  #listen(stream: SSEStreamingApi, ticket: Ticket): Promise<void> {
    return new Promise((end) => {
      const heartbeat = setInterval(() => {
        // Each looks after its own page alone: together they may be thousands.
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

/** The device is still signed in, and its user still works in the store. */
export function mayListen(db: Db, { sessionId, userId, companyId }: Ticket): boolean {
  const session = sessions.get(db, sessionId);
  return session !== undefined && isRunning(session) && !!activeMember(db, userId, companyId);
}
