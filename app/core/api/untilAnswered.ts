import { askAgainMs } from '@torvi/contracts';
import { leaveSignal, toast } from '@torvi/ui';
import { appName } from '../platform/settings.ts';
import { LostAnswer, RejectedByProxy, UnknownOutcome } from './errors.ts';
import { serverSupportsOurHeaders } from './headers.ts';
import { responseTimeoutMs } from './sendRequest.ts';

/** Time in milliseconds after which the user is told that the server is slow. */
const doubtMs = 10_000;
const longestPauseMs = 5_000;
/**
 * Delay in milliseconds between leaving the page and the notice that the data is still being saved. Short enough for
 * the notice to appear before the user has entered the same data again.
 */
const returnMs = 1_000;
/** Longest time allowed for an upload. Without a limit, it would soon exceed what a browser's timers accept. */
const longestUploadMs = askAgainMs;

const slow = 'O servidor está demorando';
const disconnected = 'Sem conexão com o servidor';
const stay = 'Continuamos tentando. Não precisa repetir, só deixe esta página aberta.';
const stayInApp = `Continuamos tentando. Não precisa repetir, só deixe o ${appName} aberto.`;
const leftBehind = 'Ainda estamos salvando o que você enviou';

const toastId = 'waiting-for-server';
/** Number of unanswered requests for which the notice is shown. */
let waiting = 0;
/** `performance.now()` when the notice was last shown. */
let toldAt = Number.NEGATIVE_INFINITY;

/**
 * Tells whether the user was told after this time (`performance.now()`) that the app waits for the server, and that
 * there is no need to repeat anything.
 */
export const wasToldToWaitSince = (time: number) => toldAt > time;

const lateAnswers = new WeakSet<object>();

/** Tells whether a response came only after a retry. The record in it may be outdated, and should be read again. */
export const isFromRetry = (answer: unknown) => lateAnswers.has(answer as object);

/** Limits for a write that is retried even after the user has left its page. */
export interface RetryLimits {
  /** Signal that ends the retries. */
  until: AbortSignal;
  /** Time in milliseconds after which the retries end. */
  forMs: number;
}

/**
 * Sends a request again and again until the server answers. Without `limits`, the retries end when the user leaves the
 * page. The request has an idempotency key, so the server carries it out only once. Throws `UnknownOutcome` when the
 * retries end without an answer.
 */
export async function untilAnswered<Answer>(
  send: (maxSilenceMs: number) => Promise<Answer>,
  uploadMs: number,
  limits?: RetryLimits,
): Promise<Answer> {
  if (limits?.until.aborted) throw new UnknownOutcome();
  // Gets the signal only after the click has been handled. Otherwise, a sheet that this click closes would abort the
  // signal, as if the user had left the page.
  const place = new Promise<AbortSignal>((tell) =>
    setTimeout(() => tell(limits?.until ?? leaveSignal())),
  );
  const end = Date.now() + (limits?.forMs ?? askAgainMs);
  let told = '';
  function tell(title: string, description = limits ? stayInApp : stay) {
    if (title === told) return;
    if (!told) waiting += 1;
    told = title;
    toldAt = performance.now();
    toast.warning(title, {
      id: toastId,
      description,
      duration: Number.POSITIVE_INFINITY,
    });
  }
  const doubt = setTimeout(() => tell(slow), doubtMs + uploadMs);
  let isOver = false;
  let farewell: ReturnType<typeof setTimeout> | undefined;
  function sayFarewell() {
    if (isOver) return;
    const advice = 'Não precisa tentar de novo. Avisamos se não der certo.';
    farewell = setTimeout(() => tell(leftBehind, advice), returnMs);
  }
  if (!limits) void place.then((left) => left.addEventListener('abort', sayFarewell));
  try {
    for (let tries = 1; ; tries++) {
      try {
        // Each retry doubles the time allowed for the upload, because the connection may be slower than expected.
        const allowedMs = Math.min(uploadMs * 2 ** (tries - 1), longestUploadMs);
        const answer = await send(responseTimeoutMs + allowedMs);
        if (tries > 1 && typeof answer === 'object' && answer) lateAnswers.add(answer);
        return answer;
      } catch (failure) {
        if (failure instanceof RejectedByProxy) throw new UnknownOutcome(failure.proxyStatus);
        if (!(failure instanceof LostAnswer)) throw failure;
        // The first failure shows no notice, because the connection may be back before the user has read the notice.
        if (told || tries === 2) tell(failure.status === 0 ? disconnected : slow);
      }
      const left = await place;
      await pause(Math.min(250 * 2 ** tries, longestPauseMs), left);
      if (left.aborted || Date.now() > end || !serverSupportsOurHeaders())
        throw new UnknownOutcome();
    }
  } finally {
    clearTimeout(doubt);
    isOver = true;
    clearTimeout(farewell);
    if (told) waiting -= 1;
    if (told && waiting === 0) toast.dismiss(toastId);
  }
}

/** Waits for `ms` milliseconds. Ends early when the user leaves the page or sheet. */
function pause(ms: number, left: AbortSignal) {
  return new Promise<void>((goOn) => {
    setTimeout(goOn, left.aborted ? 0 : ms);
    left.addEventListener('abort', () => goOn(), { once: true });
  });
}
