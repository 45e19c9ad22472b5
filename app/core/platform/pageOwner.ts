import type { QueryClient } from '@tanstack/react-query';
import type { SessionRecord } from '@torvi/contracts';

/** Query key of the session. Its record is null when nobody is signed in. */
export const meKey = ['me'] as const;

/**
 * Tells whether nobody is signed in any more, after a sign-out or because the server has ended the session. Cached
 * records may then still be in this page, but they must not be saved on the device, where the next user would find
 * them.
 */
export const isSignedOut = (client: QueryClient) => client.getQueryData(meKey) === null;

let owner: SessionRecord | null | undefined;

/** Forgets which user and store the page belongs to. Called when a cache is created. */
export function resetPageOwner() {
  owner = undefined;
}

/**
 * Tells whether this page can show a session. The page belongs to the first user and store that this function receives.
 * For any other user or store, the page has to be reloaded. Without a session, always returns true.
 */
export function tryClaimPage(me: SessionRecord | null | undefined) {
  owner ??= me;
  return !me || nameOf(me) === nameOf(owner);
}

/**
 * Tells whether the page's user has switched to another store. The page is then reloaded as soon as its writes are
 * answered.
 */
export function isSwitchingStore(client: QueryClient): boolean {
  const me = client.getQueryData<SessionRecord | null>(meKey);
  return me?.user.id === owner?.user.id && !tryClaimPage(me);
}

export const pageStoreId = () => owner?.company?.id;

/** Returns a text that identifies the user and store of the page. */
export const pageOwnerKey = () => nameOf(owner);

/**
 * Tells whether a record kept on the device belongs to this page's user and store. Such records have the field `owner`,
 * or `pageOwnerKey` in their storage key.
 */
export const isOwn = (kept: { owner?: unknown } | null | undefined): boolean =>
  Boolean(kept?.owner) && kept?.owner === pageOwnerKey();

const nameOf = (me: SessionRecord | null | undefined) => me && `${me.user.id} ${me.company?.id}`;
