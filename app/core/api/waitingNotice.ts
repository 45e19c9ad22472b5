import { toast } from '@torvi/ui';
import { appName } from '../platform/settings.ts';

/** Time in milliseconds after which the user is told that the server is slow. */
const doubtMs = 10_000;
/**
 * Delay in milliseconds between leaving the page and the notice that the data is still being saved. Short enough for
 * the notice to appear before the user has entered the same data again.
 */
const returnMs = 1_000;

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

/**
 * Creates the notice that the app waits for the answer to a request. It appears when the answer takes long, and stays
 * until `close`. All requests share one toast. `isTiedToPage`: the retries end when the user leaves the page.
 */
export function createWaitingNotice(uploadMs: number, isTiedToPage: boolean) {
  const place = isTiedToPage ? 'esta página aberta' : `o ${appName} aberto`;
  const advice = `Continuamos tentando. Não precisa repetir, só deixe ${place}.`;
  const slow = 'O servidor está demorando';
  const slowTimer = setTimeout(() => show(slow, advice), doubtMs + uploadMs);
  let leaveTimer: ReturnType<typeof setTimeout> | undefined;
  let failures = 0;
  let shown = '';
  let isClosed = false;

  function show(title: string, description: string) {
    if (title === shown) return;
    if (!shown) waiting += 1;
    shown = title;
    toldAt = performance.now();
    toast.warning(title, { id: toastId, description, duration: Number.POSITIVE_INFINITY });
  }

  return {
    /** Tells the user about a failed attempt. `status`: HTTP status, or 0 if the server could not be reached. */
    noteFailure(status: number) {
      failures += 1;
      // The first failure shows no notice, because the connection may be back before the user has read the notice.
      if (shown || failures === 2) show(status === 0 ? 'Sem conexão com o servidor' : slow, advice);
    },
    /** Tells a user who has left the page that the last attempt is still running. */
    noteLeaving() {
      if (isClosed) return;
      const title = 'Ainda estamos salvando o que você enviou';
      const description = 'Não precisa tentar de novo. Avisamos se não der certo.';
      leaveTimer = setTimeout(() => show(title, description), returnMs);
    },
    close() {
      isClosed = true;
      clearTimeout(slowTimer);
      clearTimeout(leaveTimer);
      if (!shown) return;
      waiting -= 1;
      if (waiting === 0) toast.dismiss(toastId);
    },
  };
}
