import { serverSupportHeader } from '@torvi/contracts';
import {
  ApiError,
  envelopeError,
  LostAnswer,
  noConnection,
  RejectedByProxy,
  ResponseTimeout,
} from './errors.ts';
import { noteSupportedHeaders } from './headers.ts';
import { parseJson } from './parseJson.ts';

/** Time in milliseconds without any data from the server after which a request counts as failed. */
export const responseTimeoutMs = 20_000;

/** Shorter timeout in milliseconds, for requests that the app can do without. */
export const shortResponseTimeoutMs = 8_000;

let lastAnswerAt = 0;
let lastTimedOutRequestSentAt = 0;

/**
 * Tells whether the server seems out of reach: a request has timed out, and no response has arrived since it was sent.
 */
export const isServerSilent = () => lastTimedOutRequestSentAt > lastAnswerAt;

interface SendOptions {
  /** Longest time without any data from the server. Absent: the browser's own limit. */
  maxSilenceMs?: number | undefined;
  /** Error message for a failed response that has none of its own. */
  otherwise?: string;
}

/**
 * Sends a request, and returns the result of `read` for the response. Throws an `ApiError` when the server refuses the
 * request, or its subclass `LostAnswer` when it is unknown whether the server has carried out the request.
 */
export async function sendRequest<Answer>(
  url: string,
  { signal, ...init }: RequestInit,
  read: (readText: () => Promise<string>, response: Response) => Promise<Answer>,
  { maxSilenceMs, otherwise = 'Erro inesperado. Tente novamente.' }: SendOptions = {},
): Promise<Answer> {
  signal?.throwIfAborted();
  // Aborts the request when the caller's signal aborts. `AbortSignal.any` would do this, but the oldest supported
  // browsers lack it.
  const controller = new AbortController();
  signal?.addEventListener('abort', () => controller.abort(signal.reason));

  const timeout = startTimeout(maxSilenceMs, () => controller.abort());
  try {
    const response = await fetch(url, {
      ...init,
      signal: controller.signal,
      credentials: 'include',
    });
    timeout.restart();
    const readResponseText = () => readText(response, timeout.restart);
    const { ok, status } = response;
    if (ok || status === 304) {
      const answer = await read(readResponseText, response);
      noteAnswer(response);
      return answer;
    }
    const serverError = serverErrorOf(response, await readResponseText());
    if (serverError) {
      noteAnswer(response);
      throw serverError;
    }
    throw status < 500
      ? new RejectedByProxy(status)
      : new LostAnswer(status, { message: otherwise });
  } catch (failure) {
    if (failure instanceof ApiError || signal?.aborted) throw failure;
    // The connection may also break after `fetch`, while the response is read.
    throw controller.signal.aborted ? new ResponseTimeout() : noConnection();
  } finally {
    timeout.stop();
  }
}

/** Calls `onTimeout` when `timeoutMs` have passed since the last `restart`. Undefined `timeoutMs`: never. */
function startTimeout(timeoutMs: number | undefined, onTimeout: () => void) {
  const sentAt = performance.now();
  let timer: ReturnType<typeof setTimeout> | undefined;

  function handleTimeout() {
    // After a shorter timeout, the server may only be slow, so it doesn't count as unreachable.
    const isLongEnough = timeoutMs !== undefined && timeoutMs >= shortResponseTimeoutMs;
    if (isLongEnough) lastTimedOutRequestSentAt = Math.max(lastTimedOutRequestSentAt, sentAt);
    onTimeout();
  }

  const stop = () => clearTimeout(timer);
  function restart() {
    stop();
    if (timeoutMs !== undefined) timer = setTimeout(handleTimeout, timeoutMs);
  }

  restart();
  return { restart, stop };
}

/**
 * Returns the error that the server states in a failed response. Undefined: a proxy has answered in the server's place.
 * While the server restarts, a proxy may send a 5xx error in the same format, but without the server's header.
 */
function serverErrorOf({ status, headers }: Response, text: string): ApiError | undefined {
  const error = envelopeError(parseJson(text));
  const isFromServer = status < 500 || headers.has(serverSupportHeader);
  return error && isFromServer ? new ApiError(status, error) : undefined;
}

/** Notes that the server can be reached, and which of our headers it supports. */
function noteAnswer({ headers }: Response) {
  lastAnswerAt = performance.now();
  noteSupportedHeaders(headers);
}

/**
 * Reads a response in chunks and calls `onChunk` after each, so that the timeout starts again while data arrives. The
 * browser's own `text()` would block the page twice as long: half a second more for a large shop's products on an old
 * phone.
 */
async function readText({ body }: Response, onChunk: () => void): Promise<string> {
  const reader = body?.getReader();
  const decoder = new TextDecoder();
  let text = '';
  for (;;) {
    const chunk = await reader?.read();
    if (!chunk?.value) return text + decoder.decode();
    onChunk();
    text += decoder.decode(chunk.value, { stream: true });
  }
}
