import { abortLeaveSignals } from '@torvi/ui';

let session = new AbortController();

/** Returns a signal that aborts when the session ends, or changes to another user or store. */
export const sessionSignal = () => session.signal;

/** Ends the retries of all unanswered writes, which would otherwise be sent in the name of the next user. */
export function endAllRetries() {
  abortLeaveSignals();
  session.abort();
  session = new AbortController();
}
