import type { SessionRecord } from '@torvi/contracts';

let owner: SessionRecord | null | undefined;

/** Each page has a cache of its own. */
export function resetPageOwner() {
  owner = undefined;
}

/**
 * A page belongs to the first person and store that it hears of, and all that it holds and sends is of that store.
 * Any other session gets a fresh page. Nobody is no other session.
 */
export function claimPageFor(me: SessionRecord | null | undefined) {
  owner ??= me;
  return !me || nameOf(me) === nameOf(owner);
}

export const pageStoreId = () => owner?.company?.id;

/** Person and store in one word. */
export const pageOwner = () => nameOf(owner);

const nameOf = (me: SessionRecord | null | undefined) => me && `${me.user.id} ${me.company?.id}`;
