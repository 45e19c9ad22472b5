import { askAgainMs } from '@torvi/contracts';
import { leaveSignal } from '@torvi/ui';
import { LostAnswer, RejectedByProxy, ResponseTimeout, UnknownOutcome } from './errors.ts';
import { serverSupportsOurHeaders } from './headers.ts';
import { responseTimeoutMs } from './sendRequest.ts';
import { createWaitingNotice } from './waitingNotice.ts';

const longestPauseMs = 5_000;
/** Longest time in milliseconds allowed for an upload, so that a request that hangs is sent again. */
const longestUploadMs = askAgainMs;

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
  const notice = createWaitingNotice(uploadMs, !limits);
  if (!limits) void place.then((left) => left.addEventListener('abort', notice.noteLeaving));
  let allowedMs = uploadMs;
  try {
    for (let tries = 1; ; tries++) {
      try {
        const answer = await send(responseTimeoutMs + Math.min(allowedMs, longestUploadMs));
        if (tries > 1 && typeof answer === 'object' && answer) lateAnswers.add(answer);
        return answer;
      } catch (failure) {
        if (failure instanceof RejectedByProxy) throw new UnknownOutcome(failure.proxyStatus);
        if (!(failure instanceof LostAnswer)) throw failure;
        // On a slow connection, the upload may need more time.
        if (failure instanceof ResponseTimeout) allowedMs *= 2;
        notice.noteFailure(failure.status);
      }
      const left = await place;
      await pause(Math.min(250 * 2 ** tries, longestPauseMs), left);
      if (left.aborted || Date.now() > end || !serverSupportsOurHeaders())
        throw new UnknownOutcome();
    }
  } finally {
    notice.close();
  }
}

/** Waits for `ms` milliseconds. Ends early when the user leaves the page or sheet. */
function pause(ms: number, left: AbortSignal) {
  return new Promise<void>((goOn) => {
    setTimeout(goOn, left.aborted ? 0 : ms);
    left.addEventListener('abort', () => goOn(), { once: true });
  });
}
