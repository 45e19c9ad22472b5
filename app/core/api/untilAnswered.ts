import { askAgainMs } from '@torvi/contracts';
import { placeInFront, toast } from '@torvi/ui';
import { LostAnswer, UnknownOutcome } from './errors.ts';
import { serverHeedsOurs } from './headers.ts';

const silenceMs = 20_000;
/** Until somebody who waits wonders whether anything happens. */
const doubtMs = 10_000;
const longestPauseMs = 5_000;

const toastId = 'waiting-for-server';
/** How many presses wait and have said so. */
let waiting = 0;

const lateAnswers = new WeakSet<object>();

/** An answer to a press that had to be repeated may be old: what it says of a record is to be read anew. */
export const isLateAnswer = (answer: unknown) => lateAnswers.has(answer as object);

/**
 * Sends one press of a button again and again until the server has answered it, for as long as the user stays
 * where the button is. Its key lets the server do it once.
 */
export async function untilAnswered<Answer>(
  send: (signal: AbortSignal) => Promise<Answer>,
  bytes: number,
): Promise<Answer> {
  // What the press itself closes is not where it was made.
  const place = new Promise<AbortSignal>((tell) => setTimeout(() => tell(placeInFront())));
  const end = Date.now() + askAgainMs;
  // At 4 kB/s.
  const wayMs = bytes / 4;
  let hasTold = false;
  function tell() {
    if (hasTold) return;
    hasTold = true;
    waiting += 1;
    toast.warning('O servidor está demorando', {
      id: toastId,
      description: 'Continuamos tentando. Não precisa repetir.',
      duration: Number.POSITIVE_INFINITY,
    });
  }
  const doubt = setTimeout(tell, doubtMs + wayMs);
  try {
    for (let tries = 1; ; tries++) {
      const attempt = new AbortController();
      // A line that is too slow for one try has longer for the next.
      const timer = setTimeout(() => attempt.abort(), silenceMs + wayMs * 2 ** (tries - 1));
      try {
        const answer = await send(attempt.signal);
        if (tries > 1 && typeof answer === 'object' && answer) lateAnswers.add(answer);
        return answer;
      } catch (failure) {
        if (!(failure instanceof LostAnswer || attempt.signal.aborted)) throw failure;
      } finally {
        clearTimeout(timer);
      }
      // The first loss may have passed before anybody could read of it.
      if (tries === 2) tell();
      const left = await place;
      await pause(Math.min(250 * 2 ** tries, longestPauseMs), left);
      if (left.aborted || Date.now() > end || !serverHeedsOurs()) throw new UnknownOutcome();
    }
  } finally {
    clearTimeout(doubt);
    if (hasTold) waiting -= 1;
    if (hasTold && waiting === 0) toast.dismiss(toastId);
  }
}

/** Ends early once the user has left. */
function pause(ms: number, left: AbortSignal) {
  return new Promise<void>((goOn) => {
    setTimeout(goOn, left.aborted ? 0 : ms);
    left.addEventListener('abort', () => goOn(), { once: true });
  });
}
