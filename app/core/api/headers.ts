import { serverSupportHeader, storeHeader } from '@torvi/contracts';
import { pageStoreId } from '../platform/pageOwner.ts';
import { clientType } from '../platform/shells.ts';
import { tokenStore } from '../platform/tokenStore.ts';

let heedsOurs = false;

/**
 * Tells whether the server supports our idempotency key and store header. Such a server carries out a repeated write
 * only once, and applies each request to the store whose id is in the header.
 */
export const serverSupportsOurHeaders = () => heedsOurs;

/**
 * Notes whether the server supports our headers. Checked at every response, since the server may be downgraded or
 * replaced.
 */
export function noteSupportedHeaders(answer: Headers) {
  heedsOurs = answer.has(serverSupportHeader);
}

/** Returns the headers that every request has: client type, store and session token. */
export function commonRequestHeaders(): Record<string, string> {
  const token = tokenStore.get();
  const storeId = pageStoreId();
  return {
    'x-requested-with': 'fetch',
    'x-client-type': clientType,
    ...(heedsOurs && storeId && { [storeHeader]: storeId }),
    ...(token && { authorization: `Bearer ${token}` }),
  };
}
