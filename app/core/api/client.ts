import { idempotencyKeyHeader, sumOf } from '@torvi/contracts';
import { newLocalId } from '../browser/newLocalId.ts';
import { apiOrigin } from '../platform/settings.ts';
import type { download } from './download.ts';
import { ApiError, noConnection } from './errors.ts';
import { clientHeaders, serverSupportsOurHeaders } from './headers.ts';
import { parseJson } from './parseJson.ts';
import { responseTimeoutMs, sendRequest } from './sendRequest.ts';
import { untilAnswered } from './untilAnswered.ts';
import { apiUrl } from './url.ts';

export interface RequestOptions {
  /** The caller handles the end of the session itself. */
  silent?: boolean;
  signal?: AbortSignal;
  headers?: Record<string, string>;
  /** How long nothing may be heard until it counts as no connection. */
  patienceMs?: number | undefined;
  /**
   * A write that is not sent again until it is answered: it only asks, shows before the answer, or has a way of
   * its own.
   */
  once?: boolean;
}

/** Tells of `unauthenticated`: the server no longer knows this session. */
export const authEvents = new EventTarget();

let sessionNumber = 0;

/** Call when a session opens: late answers to calls of an earlier one then no longer end it. */
export function markNewSession() {
  sessionNumber += 1;
}

/**
 * The one way to the remote API. Every operation fails with an `ApiError`, or with its abort. A write is one press
 * of a button: the server does it once, and it is awaited until its answer has come.
 */
export const api = {
  get: <T>(path: string, query?: object, options?: RequestOptions) =>
    request<T>('GET', apiUrl(path, query), undefined, {
      patienceMs: responseTimeoutMs,
      ...options,
    }),

  /** Reads a record as it is stored, for a write that depends on it. Retried like the write itself. */
  getForSave<T>(path: string, query?: object): Promise<T> {
    const read = (patienceMs = responseTimeoutMs) =>
      request<T>('GET', apiUrl(path, query), undefined, { patienceMs });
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

  // Rarely wanted, and never on the screen that starts the app.
  download: async (...request: Parameters<typeof download>) =>
    (await import('./download.ts')).download(...request),
};

let writesOnTheirWay = 0;

/** Whether a press waits for its answer. */
export const isWriting = () => writesOnTheirWay > 0;

function write<T>(
  method: string,
  url: string,
  body: unknown,
  options: RequestOptions = {},
): Promise<T> {
  const payload = body instanceof FormData ? body : JSON.stringify(body);
  // Another server would do a repeated press each time, and one of another origin may refuse its key.
  const isKnown = serverSupportsOurHeaders();
  const hasKey = isKnown || apiOrigin === location.origin;
  const headers = { ...(hasKey && { [idempotencyKeyHeader]: newLocalId() }), ...options.headers };
  // At 4 kB/s.
  const wayMs = sizeOf(payload) / 4;
  const send = (patienceMs?: number) =>
    request<T>(method, url, payload, { patienceMs, ...options, headers });
  writesOnTheirWay += 1;
  // Whoever is told too early that there is no connection presses again.
  const lasting = () => (isKnown ? untilAnswered(send, wayMs) : send());
  return (options.once ? send(responseTimeoutMs + wayMs) : lasting()).finally(() => {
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
  { headers, signal, silent, patienceMs }: RequestOptions,
): Promise<T> {
  const startedIn = sessionNumber;
  const { authorization, ...ours } = clientHeaders();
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
    return (await sendRequest(url, init, readBody, { patienceMs })) as T;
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
  // A network that asks for a sign-in of its own answers everything with its page.
  if (body === undefined) throw noConnection();
  return body;
}
