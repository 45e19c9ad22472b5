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
  /** Reads a body that isn't JSON, such as an uploaded file. */
  read?: (c: ApiContext) => Promise<unknown>;
  prepare: ((call: Call) => Promise<unknown>) | undefined;
  maxSeen?: number | undefined;
  answer: (call: Call, prepared: unknown) => unknown;
}

interface EndpointOptions<Body extends Schema, Query extends Schema, Prepared> {
  /** Who may use the endpoint. Absent: all members of the open store. */
  access?: Access;
  body?: Body;
  query?: Query;
  /**
   * Does slow work, such as hashing a password, before the transaction begins. A transaction makes all other requests
   * wait.
   */
  prepare?: (call: Call<OutputOf<Body>, OutputOf<Query>>) => Promise<Prepared>;
  /**
   * For GET endpoints: number of these records that one write may name in `seen`. Absent: none. All other
   * requests wait while the server reads the named records, so only quick endpoints set it.
   */
  maxSeen?: number;
}

/**
 * Defines an endpoint of the API: endpoint('PATCH /company', { access: 'settings.manage', body }, answer).
 *
 * Body and query are validated before `answer` is called. Its result is sent as JSON; without a result, the response is
 * empty. An endpoint that writes must be listed in `endpointActions`, for the audit log.
 */
export function endpoint<Body extends Schema, Query extends Schema, Prepared>(
  address: MethodAndPath,
  options: EndpointOptions<Body, Query, Prepared>,
  answer: (call: Call<OutputOf<Body>, OutputOf<Query>>, prepared: Prepared) => unknown,
): Endpoint {
  const { access = 'member', body, query, maxSeen } = options;
  return {
    ...partsOf(address),
    access,
    body,
    query,
    maxSeen,
    prepare: options.prepare as Endpoint['prepare'],
    answer: answer as Endpoint['answer'],
  };
}

interface UploadOptions<Body> {
  access: Access;
  read: (c: ApiContext) => Promise<Body>;
}

/**
 * Defines an endpoint to which a file is uploaded. `read` checks the file and returns the body, before the transaction
 * begins.
 */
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
