import {
  idempotencyKeyHeader,
  madeAgoHeader,
  type SeenValues,
  seenHeader,
  sumOf,
} from '@torvi/contracts';
import { newLocalId } from '../browser/newLocalId.ts';
import { steadyNow } from '../browser/steadyNow.ts';
import { apiOrigin } from '../platform/settings.ts';
import type { download } from './download.ts';
import { ApiError, noConnection } from './errors.ts';
import { commonRequestHeaders, serverSupportsOurHeaders } from './headers.ts';
import { parseJson } from './parseJson.ts';
import { noteOutcome, seenValuesToSend } from './seenValues.ts';
import { responseTimeoutMs, sendRequest } from './sendRequest.ts';
import { type RetryLimits, untilAnswered } from './untilAnswered.ts';
import { apiUrl } from './url.ts';

export interface RequestOptions {
  /** Whether the caller reacts to an ended session itself. Otherwise, `authEvents` fires `unauthenticated`. */
  silent?: boolean;
  signal?: AbortSignal;
  headers?: Record<string, string>;
  /** Longest time without any data from the server before the request fails, in milliseconds. */
  maxSilenceMs?: number | undefined;
  /**
   * Whether a write is sent only once, without retries. Set, for example, for requests that only calculate something,
   * for optimistic updates, and by callers that retry the request themselves.
   */
  once?: boolean;
  /** How long a write is retried. Absent: while the user stays on the page, for up to 10 minutes. */
  retry?: RetryLimits;
  /**
   * Values on which the user's decision depends, as the screen shows them: { '/orders/1': { status: 'open' } }. If one
   * has changed, the server refuses the write.
   */
  seen?: SeenValues;
  /** Time of the user's action (`steadyNow()`), for writes whose result depends on how late they reach the server. */
  madeAt?: number;
}

/** Fires `unauthenticated` when the server no longer accepts the session. */
export const authEvents = new EventTarget();

let sessionNumber = 0;

/** Marks the start of a session. Late responses to requests of an earlier session then can't end the new one. */
export function markNewSession() {
  sessionNumber += 1;
}

/**
 * Client of the remote API. Failed requests throw an `ApiError`. Writes are retried until the server answers. Each
 * write has an idempotency key, so the server carries it out only once.
 */
export const api = {
  get: <T>(path: string, query?: object, options?: RequestOptions) =>
    request<T>('GET', apiUrl(path, query), undefined, {
      maxSilenceMs: responseTimeoutMs,
      ...options,
    }),

  /**
   * Loads a record whose current content is needed for the write that follows. Retried in the same way as the write.
   */
  getForSave<T>(path: string, query?: object): Promise<T> {
    const read = (maxSilenceMs = responseTimeoutMs) =>
      request<T>('GET', apiUrl(path, query), undefined, { maxSilenceMs });
    return serverSupportsOurHeaders() ? untilAnswered(read, 0) : read();
  },

  post: <T>(path: string, body?: unknown, options?: RequestOptions) =>
    write<T>('POST', apiUrl(path), body, options),

  patch: <T>(path: string, body?: unknown, options?: RequestOptions) =>
    write<T>('PATCH', apiUrl(path), body, options),

  put: <T>(path: string, body?: unknown, options?: RequestOptions) =>
    write<T>('PUT', apiUrl(path), body, options),

  del: <T>(path: string, { query, ...options }: RequestOptions & { query?: object } = {}) =>
    write<T>('DELETE', apiUrl(path, query), undefined, options),

  upload<T>(path: string, file: Blob, field = 'file', query?: object) {
    const form = new FormData();
    form.set(field, file, file instanceof File ? file.name : 'upload.jpg');
    return write<T>('POST', apiUrl(path, query), form);
  },

  // Loaded on demand, because downloads are rare and never needed when the app starts.
  download: async (...request: Parameters<typeof download>) =>
    (await import('./download.ts')).download(...request),
};

let writesOnTheirWay = 0;

export const isWriting = () => writesOnTheirWay > 0;

function write<T>(
  method: string,
  url: string,
  body: unknown,
  options: RequestOptions = {},
): Promise<T> {
  const { madeAt } = options;
  const seen = options.seen && seenValuesToSend(options.seen);
  const isSeenInBody = seen && method !== 'DELETE' && !(body instanceof FormData);
  const payload =
    body instanceof FormData
      ? body
      : JSON.stringify(isSeenInBody ? { ...(body as object), seen } : body);
  // The idempotency key makes a server carry out a repeated write only once. A server of another origin may refuse our
  // headers, so they are left out until the server is known to support them.
  const isKnown = serverSupportsOurHeaders();
  const ourHeaders = {
    [idempotencyKeyHeader]: newLocalId(),
    ...(seen && !isSeenInBody && { [seenHeader]: encodeURIComponent(JSON.stringify(seen)) }),
  };
  const mayHaveOurs = isKnown || apiOrigin === location.origin;
  const headers = { ...(mayHaveOurs && ourHeaders), ...options.headers };
  // Upload time in milliseconds, assuming a slow connection of 4 kB/s.
  const uploadMs = sizeOf(payload) / 4;
  const send = (maxSilenceMs?: number) => {
    const age = madeAt !== undefined && { [madeAgoHeader]: `${Math.round(steadyNow() - madeAt)}` };
    const allHeaders = { ...headers, ...(mayHaveOurs && age) };
    return request<T>(method, url, payload, { maxSilenceMs, ...options, headers: allHeaders });
  };
  writesOnTheirWay += 1;
  // Retries before showing an error. Users who see an error would enter the same data again, and create a duplicate.
  const lasting = () => (isKnown ? untilAnswered(send, uploadMs, options.retry) : send());
  const answer = options.once ? send(responseTimeoutMs + uploadMs) : lasting();
  if (options.seen) noteOutcome(options.seen, answer);
  return answer.finally(() => {
    writesOnTheirWay -= 1;
  });
}

function sizeOf(payload: unknown): number {
  if (payload instanceof Blob) return payload.size;
  if (!(payload instanceof FormData)) return String(payload).length;
  return sumOf(payload.values(), sizeOf);
}

async function request<T>(
  method: string,
  url: string,
  payload: string | FormData | undefined,
  { headers, signal, silent, maxSilenceMs }: RequestOptions,
): Promise<T> {
  const startedIn = sessionNumber;
  const { authorization, ...ours } = commonRequestHeaders();
  const init = {
    method,
    headers: {
      ...ours,
      ...(typeof payload === 'string' && { 'content-type': 'application/json' }),
      ...headers,
      ...(authorization && { authorization }),
    },
    body: payload ?? null,
    signal: signal ?? null,
  };
  try {
    return (await sendRequest(url, init, readBody, { maxSilenceMs })) as T;
  } catch (failure) {
    const sessionIsGone =
      failure instanceof ApiError && ['UNAUTHENTICATED', 'SESSION_EXPIRED'].includes(failure.code);
    if (sessionIsGone && !silent && startedIn === sessionNumber) {
      authEvents.dispatchEvent(new Event('unauthenticated'));
    }
    throw failure;
  }
}

async function readBody(readText: () => Promise<string>): Promise<unknown> {
  const text = await readText();
  if (text === '') return undefined;
  const body = parseJson(text);
  // The response isn't JSON: a Wi-Fi network has probably answered with its own sign-in page.
  if (body === undefined) throw noConnection();
  return body;
}
