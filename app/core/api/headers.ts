import { serverSupportHeader, storeHeader } from '@torvi/contracts';
import { clientType } from '../platform/shells.ts';
import { tokenStore } from '../platform/tokenStore.ts';
import { pageStoreId } from '../session/pageOwner.ts';

let heedsOurs = false;

/** Whether the server does a press once, however often it comes, and each call in the store that it names. */
export const serverSupportsOurHeaders = () => heedsOurs;

/** Each answer tells: the server may be put back to an older version, or another one may answer at its address. */
export function noteSupportedHeaders(answer: Headers) {
  heedsOurs = answer.has(serverSupportHeader);
}

/** What every call tells of the client, and of the store that it is about. */
export function clientHeaders(): Record<string, string> {
  const token = tokenStore.get();
  const storeId = pageStoreId();
  return {
    'x-requested-with': 'fetch',
    'x-client-type': clientType,
    ...(heedsOurs && storeId && { [storeHeader]: storeId }),
    ...(token && { authorization: `Bearer ${token}` }),
  };
}
