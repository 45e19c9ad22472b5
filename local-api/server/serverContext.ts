import type { HttpBindings } from '@hono/node-server';
import type { Context } from 'hono';
import type { Db } from '../database/database.ts';
import type { Audience } from '../events/audience.ts';
import type { AnsweredRequests } from './answeredRequests.ts';
import type { Control } from './control.ts';
import type { Outbox } from './outbox.ts';

export type ApiContext = Context<{ Bindings: HttpBindings }>;

/** What all requests share. */
export interface ServerContext {
  db: Db;
  control: Control;
  audience: Audience;
  presses: AnsweredRequests;
  /** The public address of the app, for links in mails. */
  appOrigin: string;
  /** The app's address where somebody has named it: behind a proxy, requests don't tell how people reach the server. */
  namedOrigin: string | undefined;
  /** Tests look at what arrived. Otherwise nobody's words are kept. */
  keepsCalls: boolean;
  /** Sends what a booked request has put into its outbox. */
  deliver: (outbox: Outbox) => void;
  /** How many proxies stand before this server. Each notes in a header from where it was called. */
  proxies: number;
}
