import { randomUUID } from 'node:crypto';
import {
  type AuditAction,
  hasAllPermissions,
  hasAnyPermission,
  type PermissionKey,
  permissionsOf,
} from '@torvi/contracts';
import { activeMember, type StoredMember } from '../accounts/members.ts';
import {
  type Client,
  type StoredSession,
  sessions,
  sessionWithToken,
} from '../accounts/sessions.ts';
import { type StoredUser, users } from '../accounts/users.ts';
import type { Collection, Stored } from '../database/collection.ts';
import { type Db, inSavepoint } from '../database/database.ts';
import type { Services } from './control.ts';
import type { Outbox } from './outbox.ts';
import { refuse } from './refusal.ts';

/** Who may call: anyone, a signed-in user, a member of the open store, or one with these rights. */
export type Access =
  | 'anyone'
  | 'user'
  | 'member'
  | PermissionKey
  | readonly PermissionKey[]
  | { anyOf: readonly PermissionKey[] };

/** The record that a request is about, as it was before, and where it is kept. */
interface Subject {
  records: { get: (db: Db, id: string) => object | undefined };
  before: Stored;
}

interface OfStore extends Stored {
  companyId: string;
}

interface CallInput {
  db: Db;
  params: Record<string, string>;
  client: Client;
  token: string | null;
  /** The store on the caller's screen. */
  storeId: string | undefined;
  appOrigin: string;
  origin: string;
  outbox: Outbox;
  services: Services;
  signal: AbortSignal;
}

/** One request being answered: what was sent, and by whom. */
export class Call<Body = unknown, Query = unknown> {
  readonly db: Db;
  /** Set once the caller's rights are known, as is `query`. */
  body!: Body;
  query!: Query;
  readonly params: Record<string, string>;
  readonly client: Client;
  readonly token: string | null;
  /** The public address of the app, for links in mails. */
  readonly appOrigin: string;
  /** Where the caller found the server. */
  readonly #origin: string;
  /** What leaves the house once everything is booked: mails and live events. */
  readonly outbox: Outbox;
  readonly services: Services;
  /** Tells when nobody waits for the answer any more. */
  readonly signal: AbortSignal;
  readonly requestId = randomUUID();
  subject: Subject | undefined;
  /** What the log calls this request, where that depends on what was sent. */
  deed: AuditAction | undefined;
  readonly #session: StoredSession | undefined;
  readonly #storeOnScreen: string | undefined;

  /** The token that the answer hands out: null ends the sign-in, undefined leaves it alone. */
  newToken: string | null | undefined;
  newDevice: string | undefined;

  constructor(input: CallInput) {
    this.db = input.db;
    this.params = input.params;
    this.client = input.client;
    this.token = input.token;
    this.appOrigin = input.appOrigin;
    this.#origin = input.origin;
    this.outbox = input.outbox;
    this.services = input.services;
    this.signal = input.signal;
    this.#storeOnScreen = input.storeId;
    this.#session = sessionWithToken(input.db, input.token, input.client);
  }

  get session(): StoredSession {
    // Read anew, since the call itself may have changed it.
    const session = sessions.get(this.db, this.#session?.id);
    if (!session) throw refuse.signedOut();
    return session;
  }

  get isSignedIn(): boolean {
    return this.#session !== undefined;
  }

  get user(): StoredUser {
    const user = users.get(this.db, this.session.userId);
    if (!user) throw refuse.signedOut();
    return user;
  }

  /**
   * The store that the call is about: the one on the caller's screen, since the session may have opened another
   * one by now. Our support stays in the store that let it in.
   */
  get companyId(): string | null {
    const { companyId, impersonation } = this.session;
    return impersonation ? companyId : (this.#storeOnScreen ?? companyId);
  }

  /** The user's place in that store. */
  get member(): StoredMember {
    const member = activeMember(this.db, this.session.userId, this.companyId);
    if (!member) throw refuse.forbidden();
    return member;
  }

  get storeId(): string {
    return this.member.companyId;
  }

  /** The whole address of a picture, for records that travel beyond the app. */
  addressOf(path: string): string {
    return new URL(path, this.#origin).href;
  }

  /** The address of a picture as it is kept: the server may be found elsewhere tomorrow. */
  pathOf(address: string): string {
    const { origin, pathname } = new URL(address, this.#origin);
    return origin === this.#origin ? pathname : address;
  }

  /** Tells whether the user has this permission, or all of these. */
  can(needed: PermissionKey | readonly PermissionKey[]): boolean {
    return hasAllPermissions(permissionsOf(this.member), needed);
  }

  /** A record of that store. For the caller, those of other stores do not exist. */
  find<Row extends OfStore>(records: Collection<Row>, id: string | null | undefined) {
    const row = records.get(this.db, id);
    return row?.companyId === this.storeId ? row : undefined;
  }

  /** The record that the address names: "/categories/:id". */
  named<Row extends OfStore>(records: Collection<Row>, missing?: string): Row {
    const row = this.find(records, this.params['id']);
    if (!row) throw refuse.notFound(missing);
    this.subject ??= { records, before: row };
    return row;
  }

  /** Does a part of the request that may fail by itself: nothing of it is kept then, but the rest is. */
  attempt<Result>(act: () => Result): Result {
    return inSavepoint(this.db, () => this.outbox.attempt(act));
  }

  demand(access: Access) {
    if (access === 'anyone') return;
    if (access === 'user') {
      void this.user;
      return;
    }
    const permissions = permissionsOf(this.member);
    if (access === 'member') return;
    const isAllowed =
      typeof access === 'object' && 'anyOf' in access
        ? hasAnyPermission(permissions, access.anyOf)
        : hasAllPermissions(permissions, access);
    if (!isAllowed) throw refuse.forbidden();
  }
}

/** As much of a call as it takes to read the open store. */
export type StoreCall = Pick<Call, 'db' | 'storeId' | 'can'>;
