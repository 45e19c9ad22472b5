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

/** Who may use an endpoint: anyone, signed-in users, members of the open store, or members with certain permissions. */
export type Access =
  | 'anyone'
  | 'user'
  | 'member'
  | PermissionKey
  | readonly PermissionKey[]
  | { anyOf: readonly PermissionKey[] };

/** The record that a request changes, as it was before the change. */
interface Subject {
  /** Collection that contains the record. Absent: the request deletes the record, so nothing is compared. */
  records?: { get: (db: Db, id: string) => object | undefined };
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
  /** Store that the caller's page shows. Undefined: the request has no store header. */
  storeId: string | undefined;
  madeAt: string | undefined;
  appOrigin: string;
  origin: string;
  outbox: Outbox;
  services: Services;
  signal: AbortSignal;
}

/** A request that is being answered, with its input and its user. */
export class Call<Body = unknown, Query = unknown> {
  readonly db: Db;
  /** Validated body. Like `query`, it is set after the user's permissions have been checked. */
  body!: Body;
  query!: Query;
  readonly params: Record<string, string>;
  readonly client: Client;
  readonly token: string | null;
  /** Public origin of the app, for links in e-mails. */
  readonly appOrigin: string;
  /** Origin under which the caller reaches the server. */
  readonly #origin: string;
  /** E-mails and live events, which are sent after the request's changes have been saved. */
  readonly outbox: Outbox;
  readonly services: Services;
  /** Signal that is aborted when the client no longer waits for the response. */
  readonly signal: AbortSignal;
  /** Time at which the user made the change. Offline devices send it later. Undefined: the app doesn't tell. */
  readonly madeAt: string | undefined;
  readonly requestId = randomUUID();
  subject: Subject | undefined;
  /** Record under which the audit log lists the request. Undefined: the one in `subject`, or else the response. */
  auditRecord: object | undefined;
  /** Action for the audit log, if it depends on the request's content. Undefined: the one in `endpointActions`. */
  auditAction: AuditAction | undefined;
  /** Facts for the audit log that are neither in the request nor in the record, such as what a customer got back. */
  auditFacts: Readonly<Record<string, unknown>> | undefined;
  readonly #session: StoredSession | undefined;
  readonly #storeOnScreen: string | undefined;

  /** Session token to send with the response. Null: the device is signed out. Undefined: its session stays as it is. */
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
    this.madeAt = input.madeAt;
    this.#storeOnScreen = input.storeId;
    this.#session = sessionWithToken(input.db, input.token, input.client);
  }

  get session(): StoredSession {
    // Read again, because this request may have changed the session.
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
   * Id of the store for which the request is made. This is the store on the caller's page, or else the store that is
   * open in the session. For support staff, it is always the session's store, the only one that they may see. Null: no
   * store is open.
   */
  get companyId(): string | null {
    const { companyId, impersonation } = this.session;
    return impersonation ? companyId : (this.#storeOnScreen ?? companyId);
  }

  /**
   * The user's membership in this request's store. Throws if the user isn't an active member. For support staff, also
   * throws if the caller's page still shows another store: its offline sales, for example, would be booked in this one.
   */
  get member(): StoredMember {
    const { companyId } = this;
    if (this.session.impersonation && ![undefined, companyId].includes(this.#storeOnScreen)) {
      throw refuse.forbidden('O suporte só pode usar a loja que abriu.');
    }
    const member = activeMember(this.db, this.session.userId, companyId);
    if (!member) throw refuse.forbidden();
    return member;
  }

  get storeId(): string {
    return this.member.companyId;
  }

  /** Returns the full URL of a picture, for records that are also used outside the app. */
  addressOf(path: string): string {
    return new URL(path, this.#origin).href;
  }

  /**
   * Returns the path of a picture's URL, for storage: the server's origin may change. URLs of other servers stay whole.
   */
  pathOf(address: string): string {
    const { origin, pathname } = new URL(address, this.#origin);
    return origin === this.#origin ? pathname : address;
  }

  /** Tells whether the user has a permission in the store, or all permissions of a list. */
  can(needed: PermissionKey | readonly PermissionKey[]): boolean {
    return hasAllPermissions(permissionsOf(this.member), needed);
  }

  /** Returns a record of this request's store. Undefined: it doesn't exist, or belongs to another store. */
  find<Row extends OfStore>(records: Collection<Row>, id: string | null | undefined) {
    const row = records.get(this.db, id);
    return row?.companyId === this.storeId ? row : undefined;
  }

  /** Returns the record whose id is in the URL, as in "/categories/:id". Throws if the store has no such record. */
  named<Row extends OfStore>(records: Collection<Row>, missing?: string): Row {
    const row = this.find(records, this.params['id']);
    if (!row) throw refuse.notFound(missing);
    this.subject ??= { records, before: row };
    return row;
  }

  /** Runs a part of the request that may fail. If it throws, only its own changes, e-mails and events are undone. */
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

/** Member whose access to records is checked. Any `Call` can be passed. */
export type Viewer = Pick<Call, 'member' | 'can'>;

/** The part of a `Call` that is needed to read the open store. */
export type StoreCall = Pick<Call, 'db' | 'storeId' | 'can'>;
