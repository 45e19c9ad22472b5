import { serverSupportHeader } from '@torvi/contracts';
import { ApiError, envelopeError, LostAnswer, noConnection, RejectedByProxy } from './errors.ts';
import { noteSupportedHeaders } from './headers.ts';
import { parseJson } from './parseJson.ts';

/** For how long nothing may be heard until it counts as no connection. */
export const responseTimeoutMs = 20_000;

/** How long to wait for what one can do without. After that, the line counts as silent for everybody. */
export const shortResponseTimeoutMs = 8_000;

let heardAt = 0;
let unansweredSince = 0;

/** A call has waited in vain, and no other one has been answered since. */
export const isServerSilent = () => unansweredSince > heardAt;

interface ReachOptions {
  /** The answer and each of its pieces are awaited for so long; without it, for as long as the browser does. */
  patienceMs?: number | undefined;
  /** What is told of a failure that says nothing itself. */
  otherwise?: string;
}

/**
 * Calls the server. There are three ends: its answer, its refusal, which fails with an `ApiError`, and a
 * `LostAnswer`, after which nobody knows whether it has done what it was asked.
 */
export async function sendRequest<Answer>(
  url: string,
  { signal, ...init }: RequestInit,
  read: (readText: () => Promise<string>, response: Response) => Promise<Answer>,
  { patienceMs, otherwise = 'Erro inesperado. Tente novamente.' }: ReachOptions = {},
): Promise<Answer> {
  signal?.throwIfAborted();
  // The oldest browsers have no `AbortSignal.any`.
  const call = new AbortController();
  signal?.addEventListener('abort', () => call.abort(signal.reason));

  const sentAt = performance.now();
  let silence: ReturnType<typeof setTimeout> | undefined;
  function awaitMore() {
    clearTimeout(silence);
    if (patienceMs === undefined) return;
    silence = setTimeout(() => {
      if (patienceMs >= shortResponseTimeoutMs) unansweredSince = Math.max(unansweredSince, sentAt);
      call.abort();
    }, patienceMs);
  }
  awaitMore();
  try {
    const response = await fetch(url, { ...init, signal: call.signal, credentials: 'include' });
    awaitMore();
    const text = () => readText(response, awaitMore);
    const { ok, status, headers } = response;
    if (ok || status === 304) {
      const answer = await read(text, response);
      hear(headers);
      return answer;
    }
    const told = envelopeError(parseJson(await text()));
    // What stands before the server answers for it too, while that one starts anew or is too slow.
    if (told && (status < 500 || headers.has(serverSupportHeader))) {
      hear(headers);
      throw new ApiError(status, told);
    }
    throw status < 500 ? new RejectedByProxy() : new LostAnswer(status, { message: otherwise });
  } catch (failure) {
    if (failure instanceof ApiError || signal?.aborted) throw failure;
    // It may also break while the answer is on its way.
    throw noConnection();
  } finally {
    clearTimeout(silence);
  }
}

function hear(headers: Headers) {
  heardAt = performance.now();
  noteSupportedHeaders(headers);
}

/**
 * Piece by piece, since a line may fall silent in the middle of an answer, too. The browser's own `text()` also holds
 * the page up twice as long, by half a second for the goods of a large shop on an old phone.
 */
async function readText({ body }: Response, onPiece: () => void): Promise<string> {
  const pieces = body?.getReader();
  const decoder = new TextDecoder();
  let text = '';
  for (;;) {
    const piece = await pieces?.read();
    if (!piece?.value) return text + decoder.decode();
    onPiece();
    text += decoder.decode(piece.value, { stream: true });
  }
}
