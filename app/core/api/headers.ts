import { clientType } from '../platform/shells.ts';
import { tokenStore } from '../platform/tokenStore.ts';

/** What every call tells of the client. */
export function clientHeaders(): Record<string, string> {
  const token = tokenStore.get();
  return {
    'x-requested-with': 'fetch',
    'x-client-type': clientType,
    ...(token && { authorization: `Bearer ${token}` }),
  };
}
