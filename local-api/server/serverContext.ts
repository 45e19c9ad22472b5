import type { HttpBindings } from '@hono/node-server';
import type { Context } from 'hono';
import type { Db } from '../database/database.ts';
import type { Audience } from '../events/audience.ts';
import type { AnsweredRequests } from './answeredRequests.ts';
import type { Control } from './control.ts';
import type { Outbox } from './outbox.ts';

export type ApiContext = Context<{ Bindings: HttpBindings }>;

/** Objects and settings that all requests share. */
export interface ServerContext {
  db: Db;
  control: Control;
  audience: Audience;
  answeredRequests: AnsweredRequests;
  /** Public origin of the app, for links in e-mails. */
  appOrigin: string;
  /**
   * Configured origin of the app. Undefined: the origin is read from each request. Behind a proxy, this gives a wrong
   * origin.
   */
  namedOrigin: string | undefined;
  /** Whether received requests are kept, for tests. Normally they aren't, to protect users' data. */
  keepsCalls: boolean;
  /** Sends the e-mails and events of a request whose changes have been saved. */
  deliver: (outbox: Outbox) => void;
  /** Number of proxies in front of this server. Each adds the IP address of its client to a header. */
  proxies: number;
}
