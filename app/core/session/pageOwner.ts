import type { SessionRecord } from '@torvi/contracts';

let lastKnown: () => SessionRecord | null | undefined = () => null;
let first: SessionRecord | null | undefined;

/** The cache of a new page tells here who is signed in. */
export function followSession(session: typeof lastKnown) {
  lastKnown = session;
  first = null;
}

/**
 * A page belongs to the first person and store that it hears of, and all that it holds and sends is of that store.
 * Any other session gets a fresh page.
 */
function firstSession(heard?: SessionRecord) {
  first ??= lastKnown() ?? heard;
  return first;
}

export const pageStoreId = () => firstSession()?.company?.id;

/** Person and store in one word. */
export const pageOwner = () => nameOf(firstSession());

/** Nobody is no other session. */
export const isPageOf = (me: SessionRecord | null | undefined) =>
  !me || nameOf(me) === nameOf(firstSession(me));

const nameOf = (me: SessionRecord | null | undefined) => me && `${me.user.id} ${me.company?.id}`;
