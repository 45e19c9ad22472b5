import type { SessionRecord } from '@torvi/contracts';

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

export const pageStoreId = () => owner?.company?.id;

/** Returns a text that identifies the user and store of the page. */
export const pageOwnerKey = () => nameOf(owner);

const nameOf = (me: SessionRecord | null | undefined) => me && `${me.user.id} ${me.company?.id}`;
