import { askAgainMs } from '@torvi/contracts';
import { leaveSignal, toast } from '@torvi/ui';
import { LostAnswer, RejectedByProxy, UnknownOutcome } from './errors.ts';
import { serverSupportsOurHeaders } from './headers.ts';
import { responseTimeoutMs } from './sendRequest.ts';

/** Until somebody who waits wonders whether anything happens. */
const doubtMs = 10_000;
const longestPauseMs = 5_000;
/** Until somebody who has closed the sheet could have typed the same once more. */
const returnMs = 1_000;

const slow = 'O servidor está demorando';
const disconnected = 'Sem conexão com o servidor';
const stay = 'Continuamos tentando. Não precisa repetir, só deixe esta página aberta.';
const leftBehind = 'Ainda salvando o que você enviou';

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
  send: (patienceMs: number) => Promise<Answer>,
  wayMs: number,
): Promise<Answer> {
  // What the press itself closes is not where it was made.
  const place = new Promise<AbortSignal>((tell) => setTimeout(() => tell(leaveSignal())));
  const end = Date.now() + askAgainMs;
  let told = '';
  function tell(title: string, description = stay) {
    if (title === told) return;
    if (!told) waiting += 1;
    told = title;
    toast.warning(title, {
      id: toastId,
      description,
      duration: Number.POSITIVE_INFINITY,
    });
  }
  const doubt = setTimeout(() => tell(slow), doubtMs + wayMs);
  let isOver = false;
  let farewell: ReturnType<typeof setTimeout> | undefined;
  void place.then((left) =>
    left.addEventListener('abort', () => {
      if (isOver) return;
      const advice = 'Não repita. Avisamos se não der certo.';
      farewell = setTimeout(() => tell(leftBehind, advice), returnMs);
    }),
  );
  try {
    for (let tries = 1; ; tries++) {
      try {
        // A line that is too slow for one try has longer for the next.
        const answer = await send(responseTimeoutMs + wayMs * 2 ** (tries - 1));
        if (tries > 1 && typeof answer === 'object' && answer) lateAnswers.add(answer);
        return answer;
      } catch (failure) {
        if (failure instanceof RejectedByProxy) throw new UnknownOutcome();
        if (!(failure instanceof LostAnswer)) throw failure;
        // The first loss may have passed before anybody could read of it.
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

/** Ends early once the user has left. */
function pause(ms: number, left: AbortSignal) {
  return new Promise<void>((goOn) => {
    setTimeout(goOn, left.aborted ? 0 : ms);
    left.addEventListener('abort', () => goOn(), { once: true });
  });
}
