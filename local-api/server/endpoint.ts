import type { OutputOf, Schema } from '@torvi/contracts';
import type { Access, Call } from './call.ts';

export type Method = 'GET' | 'POST' | 'PATCH' | 'PUT' | 'DELETE';

export interface Endpoint {
  method: Method;
  path: string;
  access: Access;
  body: Schema | undefined;
  query: Schema | undefined;
  answer: (call: Call) => unknown;
}

interface EndpointOptions<Body extends Schema, Query extends Schema> {
  /** A member of the open store, unless told otherwise. */
  access?: Access;
  body?: Body;
  query?: Query;
}

/**
 * One call of the API: endpoint('PATCH /company', { access: 'settings.manage', body }, answer). Body and
 * query arrive checked. The answer is sent as JSON; without one the reply is empty.
 */
export function endpoint<Body extends Schema, Query extends Schema>(
  address: `${Method} /${string}`,
  options: EndpointOptions<Body, Query>,
  answer: (call: Call<OutputOf<Body>, OutputOf<Query>>) => unknown,
): Endpoint {
  const [method, path] = address.split(' ') as [Method, string];
  const { access = 'member', body, query } = options;
  return { method, path, access, body, query, answer: answer as Endpoint['answer'] };
}
