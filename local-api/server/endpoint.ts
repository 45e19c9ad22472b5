import type { OutputOf, Schema } from '@torvi/contracts';
import type { MethodAndPath } from '../audit/endpointActions.ts';
import type { Access, Call } from './call.ts';
import type { ApiContext } from './serverContext.ts';

type Method = 'GET' | 'POST' | 'PATCH' | 'PUT' | 'DELETE';

export interface Endpoint {
  method: Method;
  path: string;
  access: Access;
  body: Schema | undefined;
  query: Schema | undefined;
  /** Makes the body out of something other than JSON. */
  read?: (c: ApiContext) => Promise<unknown>;
  prepare: ((call: Call) => Promise<unknown>) | undefined;
  answer: (call: Call, prepared: unknown) => unknown;
}

interface EndpointOptions<Body extends Schema, Query extends Schema, Prepared> {
  /** A member of the open store, unless told otherwise. */
  access?: Access;
  body?: Body;
  query?: Query;
  /** Does what takes a moment before anything is booked, since booking keeps all others waiting. */
  prepare?: (call: Call<OutputOf<Body>, OutputOf<Query>>) => Promise<Prepared>;
}

/**
 * One call of the API: endpoint('PATCH /company', { access: 'settings.manage', body }, answer). Body and
 * query arrive checked. The answer is sent as JSON; without one the reply is empty. An address that writes
 * is listed in `deeds`, which names it for the log of the store.
 */
export function endpoint<Body extends Schema, Query extends Schema, Prepared>(
  address: MethodAndPath,
  options: EndpointOptions<Body, Query, Prepared>,
  answer: (call: Call<OutputOf<Body>, OutputOf<Query>>, prepared: Prepared) => unknown,
): Endpoint {
  const { access = 'member', body, query } = options;
  return {
    ...partsOf(address),
    access,
    body,
    query,
    prepare: options.prepare as Endpoint['prepare'],
    answer: answer as Endpoint['answer'],
  };
}

interface UploadOptions<Body> {
  access: Access;
  read: (c: ApiContext) => Promise<Body>;
}

/** A call that sends a file. `read` checks it and makes it into the body before anything is booked. */
export function uploadEndpoint<Body>(
  address: MethodAndPath,
  { access, read }: UploadOptions<Body>,
  answer: (call: Call<Body>) => unknown,
): Endpoint {
  const unchecked = { body: undefined, query: undefined, prepare: undefined };
  return { ...partsOf(address), ...unchecked, access, read, answer: answer as Endpoint['answer'] };
}

function partsOf(address: string) {
  const [method, path] = address.split(' ') as [Method, string];
  return { method, path };
}
