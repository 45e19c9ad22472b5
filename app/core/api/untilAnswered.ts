import { toast } from '@torvi/ui';
import { LostAnswer, UnknownOutcome } from './errors.ts';

const patienceMs = 10 * 60_000;
const longestPauseMs = 5_000;
const lookMs = 250;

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
export async function untilAnswered<Answer>(send: () => Promise<Answer>): Promise<Answer> {
  const isStillThere = placeOfPress();
  const end = Date.now() + patienceMs;
  let hasTold = false;
  try {
    for (let tries = 1; ; tries++) {
      try {
        const answer = await send();
        if (tries > 1 && typeof answer === 'object' && answer) lateAnswers.add(answer);
        return answer;
      } catch (failure) {
        if (!(failure instanceof LostAnswer)) throw failure;
      }
      // The first loss may have passed before anybody could read of it.
      if (tries === 2) {
        hasTold = true;
        waiting += 1;
        toast.warning('Sem resposta do servidor', {
          id: toastId,
          description: 'Estamos tentando de novo. Não precisa repetir.',
          duration: Number.POSITIVE_INFINITY,
        });
      }
      await pause(Math.min(250 * 2 ** tries, longestPauseMs), isStillThere);
      if (!isStillThere() || Date.now() > end) throw new UnknownOutcome();
    }
  } finally {
    if (hasTold) waiting -= 1;
    if (hasTold && waiting === 0) toast.dismiss(toastId);
  }
}

async function pause(ms: number, isStillThere: () => boolean) {
  for (let waited = 0; waited < ms && isStillThere(); waited += lookMs) {
    await new Promise((resolve) => setTimeout(resolve, lookMs));
  }
}

/** Tells whether the user is still on the page, and in the sheet, where a button was pressed. */
function placeOfPress(): () => boolean {
  let page = location.pathname;
  let sheet: Element | undefined;
  // What the press itself closes, such as the question before it, is not where it was made.
  setTimeout(() => {
    page = location.pathname;
    sheet = [...document.querySelectorAll('[role=dialog][data-open]')].at(-1);
  });
  return () => location.pathname === page && sheet?.isConnected !== false;
}
