import { pressHeader } from '@torvi/contracts';
import { newLocalId } from '../browser/newLocalId.ts';
import type { download } from './download.ts';
import { ApiError, envelopeError, LostAnswer, noConnection } from './errors.ts';
import { clientHeaders, currentStoreId, isFromServer, serverHeedsOurs } from './headers.ts';
import { untilAnswered } from './untilAnswered.ts';
import { apiUrl } from './url.ts';

export interface RequestOptions {
  /** The caller handles the end of the session itself. */
  silent?: boolean;
  signal?: AbortSignal;
  headers?: Record<string, string>;
  /** The store that it is about, where that may no longer be the one on screen. */
  storeId?: string | undefined;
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
export function beginSession() {
  sessionNumber += 1;
}

/**
 * The one way to the remote API. Every operation fails with an `ApiError`, or with its abort. A write is one press
 * of a button: the server does it once, and it is awaited until its answer has come.
 */
export const api = {
  ...callsIn(),

  /** The same for the store that is on screen now, whichever is later: for work that takes several calls. */
  here: () => callsIn(currentStoreId()),

  // Rarely wanted, and never on the screen that starts the app.
  download: async (...request: Parameters<typeof download>) =>
    (await import('./download.ts')).download(...request),
};

function callsIn(storeId?: string) {
  return {
    get: <T>(path: string, query?: object, options?: RequestOptions) =>
      request<T>('GET', apiUrl(path, query), undefined, { storeId, ...options }),

    post: <T>(path: string, body?: unknown, options?: RequestOptions) =>
      write<T>('POST', apiUrl(path), body, { storeId, ...options }),

    patch: <T>(path: string, body?: unknown, options?: RequestOptions) =>
      write<T>('PATCH', apiUrl(path), body, { storeId, ...options }),

    put: <T>(path: string, body?: unknown, options?: RequestOptions) =>
      write<T>('PUT', apiUrl(path), body, { storeId, ...options }),

    del: <T>(path: string, { query, ...options }: RequestOptions & { query?: object } = {}) =>
      write<T>('DELETE', apiUrl(path, query), undefined, { storeId, ...options }),

    upload<T>(path: string, file: Blob, field = 'file', query?: object) {
      const form = new FormData();
      form.set(field, file, file instanceof File ? file.name : 'upload.jpg');
      return write<T>('POST', apiUrl(path, query), form, { storeId });
    },
  };
}

function write<T>(
  method: string,
  url: string,
  body: unknown,
  { storeId = currentStoreId(), ...options }: RequestOptions,
): Promise<T> {
  // Settled as it first goes out. Another server would do a repeated press each time.
  if (!serverHeedsOurs()) return request(method, url, body, options);
  const headers = { [pressHeader]: newLocalId(), ...options.headers };
  const send = (signal = options.signal) =>
    request<T>(method, url, body, { ...options, storeId, headers, ...(signal && { signal }) });
  return options.once
    ? send()
    : untilAnswered(() => withPatience(send, patienceFor(body), options.signal));
}

/** Twenty seconds of silence, and the time that a slow line takes to carry what is sent. */
function patienceFor(body: unknown): number {
  const files = body instanceof FormData ? [...body.values()] : [];
  const bytes = files.reduce((sum, file) => sum + (file instanceof Blob ? file.size : 0), 0);
  return 20_000 + bytes / 10;
}

/** Gives up on a call after a while, or when its caller does. */
async function withPatience<T>(
  send: (signal: AbortSignal) => Promise<T>,
  ms: number,
  callers?: AbortSignal,
): Promise<T> {
  const attempt = new AbortController();
  const giveUp = () => attempt.abort(callers?.reason);
  const timer = setTimeout(giveUp, ms);
  callers?.addEventListener('abort', giveUp);
  try {
    return await send(attempt.signal);
  } catch (failure) {
    throw attempt.signal.aborted && !callers?.aborted ? noConnection() : failure;
  } finally {
    clearTimeout(timer);
    callers?.removeEventListener('abort', giveUp);
  }
}

async function request<T>(
  method: string,
  url: string,
  body: unknown,
  options: RequestOptions = {},
): Promise<T> {
  const startedIn = sessionNumber;
  const response = await send(method, url, body, options);
  const isOurs = isFromServer(response);
  const answer = await readBody(response);
  // A network that asks for a sign-in of its own answers everything with its page.
  const isForeign = !isOurs && (method !== 'GET' || typeof answer === 'string');
  if (response.ok && isForeign) throw noConnection();
  if (response.ok || response.status === 304) return answer as T;

  const told = envelopeError(answer);
  // What stands before the server answers for it while that one starts anew. Files it may refuse by itself.
  const isLost = !told && (response.status >= 500 || (!isOurs && response.status !== 413));
  const error = new (isLost ? LostAnswer : ApiError)(
    response.status,
    told ?? { message: 'Erro inesperado. Tente novamente.' },
  );
  const sessionIsGone = error.code === 'UNAUTHENTICATED' || error.code === 'SESSION_EXPIRED';
  if (sessionIsGone && !options.silent && startedIn === sessionNumber) {
    authEvents.dispatchEvent(new Event('unauthenticated'));
  }
  throw error;
}

async function send(method: string, url: string, body: unknown, options: RequestOptions) {
  const isJson = body !== undefined && !(body instanceof FormData);
  const { authorization, ...headers } = clientHeaders(options.storeId);
  try {
    return await fetch(url, {
      method,
      headers: {
        ...headers,
        ...(isJson && { 'content-type': 'application/json' }),
        ...options.headers,
        ...(authorization && { authorization }),
      },
      body: isJson ? JSON.stringify(body) : ((body as FormData | undefined) ?? null),
      signal: options.signal ?? null,
      credentials: 'include',
    });
  } catch (failure) {
    throw options.signal?.aborted ? failure : noConnection();
  }
}

async function readBody(response: Response): Promise<unknown> {
  if (response.status === 204 || response.status === 304) return undefined;
  // A connection may also break while the body is on its way.
  const text = await response.text().catch((failure: unknown) => {
    throw failure instanceof DOMException && failure.name === 'AbortError'
      ? failure
      : noConnection();
  });
  if (text === '') return undefined;
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
