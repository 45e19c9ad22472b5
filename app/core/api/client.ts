import { bookOnce, forgetCallsTo } from './bookOnce.ts';
import type { download } from './download.ts';
import { ApiError, envelopeError, noConnection } from './errors.ts';
import { clientHeaders } from './headers.ts';
import { apiUrl } from './url.ts';

export interface RequestOptions {
  /** The caller handles the end of the session itself. */
  silent?: boolean;
  signal?: AbortSignal;
  headers?: Record<string, string>;
  /** For a POST that its caller may repeat later: by this the server knows it again. */
  bookingKey?: string;
}

/** Tells of `unauthenticated`: the server no longer knows this session. */
export const authEvents = new EventTarget();

let sessionNumber = 0;

/** Call when a session opens: late answers to calls of an earlier one then no longer end it. */
export function beginSession() {
  sessionNumber += 1;
}

/** The one way to the remote API. Every operation fails with an `ApiError`, or with its abort. */
export const api = {
  get: <T>(path: string, query?: object, options?: RequestOptions) =>
    request<T>('GET', apiUrl(path, query), undefined, options),

  post: <T>(path: string, body?: unknown, options?: RequestOptions) =>
    post<T>(apiUrl(path), body, options),

  patch: <T>(path: string, body?: unknown, options?: RequestOptions) =>
    request<T>('PATCH', apiUrl(path), body, options),

  put: <T>(path: string, body?: unknown, options?: RequestOptions) =>
    request<T>('PUT', apiUrl(path), body, options),

  del: <T>(path: string, { query, ...options }: RequestOptions & { query?: object } = {}) =>
    request<T>('DELETE', apiUrl(path, query), undefined, options),

  upload<T>(path: string, file: Blob, field = 'file', query?: object) {
    const form = new FormData();
    form.set(field, file, file instanceof File ? file.name : 'upload.jpg');
    return post<T>(apiUrl(path, query), form);
  },

  // Rarely wanted, and never on the screen that starts the app.
  download: async (...request: Parameters<typeof download>) =>
    (await import('./download.ts')).download(...request),
};

function post<T>(
  url: string,
  body: unknown,
  { bookingKey, ...options }: RequestOptions = {},
): Promise<T> {
  return bookOnce(
    url,
    body,
    (key) => request('POST', url, body, { ...options, headers: { ...key, ...options.headers } }),
    bookingKey,
  );
}

async function request<T>(
  method: string,
  url: string,
  body: unknown,
  options: RequestOptions = {},
): Promise<T> {
  const startedIn = sessionNumber;
  const response = await send(method, url, body, options);
  const answer = await readBody(response);
  if (response.ok && method !== 'GET') forgetCallsTo(url);
  if (response.ok || response.status === 304) return answer as T;

  const error = new ApiError(
    response.status,
    envelopeError(answer) ?? { message: 'Erro inesperado. Tente novamente.' },
  );
  const sessionIsGone = error.code === 'UNAUTHENTICATED' || error.code === 'SESSION_EXPIRED';
  if (sessionIsGone && !options.silent && startedIn === sessionNumber) {
    authEvents.dispatchEvent(new Event('unauthenticated'));
  }
  throw error;
}

async function send(method: string, url: string, body: unknown, options: RequestOptions) {
  const isJson = body !== undefined && !(body instanceof FormData);
  const { authorization, ...headers } = clientHeaders();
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
