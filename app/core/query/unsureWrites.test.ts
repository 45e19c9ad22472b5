// @vitest-environment happy-dom
import { MutationObserver } from '@tanstack/react-query';
import type { SessionRecord } from '@torvi/contracts';
import { abortLeaveSignals, connectToastOutlet } from '@torvi/ui';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { ApiError, takeErrorMessage } from '../api/errors.ts';
import { tryClaimPage } from '../platform/pageOwner.ts';
import { changedBy } from './changedBy.ts';
import { createQueryClient } from './queryClient.ts';
import { tellUnsureWrites } from './unsureWrites.ts';

const noted = () => Object.keys(localStorage).filter((key) => key.startsWith('tv.write.'));

/** Sends a write whose answer comes when the test calls one of the returned functions. */
function send() {
  let answer = () => {};
  let refuse = (_failure: Error) => {};
  const client = createQueryClient();
  tryClaimPage({ user: { id: 'ana' }, company: { id: 'azul' } } as SessionRecord);
  const write = new MutationObserver(client, {
    mutationFn: () =>
      new Promise<void>((resolve, reject) => {
        answer = resolve;
        refuse = reject;
      }),
    onSuccess: () => new Promise(() => {}),
    meta: { changes: changedBy.fiado },
  });
  write.mutate().catch(() => {});
  return { answer: () => answer(), refuse: (failure: Error) => refuse(failure) };
}

beforeEach(() => localStorage.clear());

test('a write is unsure until its answer is there, not until the screen has dealt with the answer', async () => {
  const { answer } = send();
  await vi.waitFor(() => expect(noted()).toHaveLength(1));
  answer();
  await vi.waitFor(() => expect(noted()).toHaveLength(0));
});

/** Lets the short timers run with which the app reacts to an answer. */
async function settled() {
  for (let turn = 0; turn < 20; turn++) await new Promise((resolve) => setTimeout(resolve));
}
const hide = () => vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden');
const brief = ['Já pago', undefined];
const lasting = ['Rosa Lima: não foi salvo', Number.POSITIVE_INFINITY];
test.each([
  { when: 'while the user looks', toasts: [brief] },
  { when: 'after the user has left the page', lookAway: abortLeaveSignals, toasts: [lasting] },
  { when: 'while the phone is locked', lookAway: hide, toasts: [lasting] },
  { when: 'and shown by the screen', lookAway: hide, show: takeErrorMessage, toasts: [] },
])('a write refused $when raises the toasts $toasts', async ({ lookAway, show, toasts }) => {
  const raised: unknown[] = [];
  connectToastOutlet({
    show: ({ title, duration }) => raised.push([title, duration]),
    dismiss: () => {},
  });
  document.title = 'Rosa Lima | Torvi';
  const stopTelling = tellUnsureWrites();
  onTestFinished(stopTelling);
  const failure = new ApiError(409, { message: 'Já pago' });
  const { refuse } = send();
  await settled();
  lookAway?.();
  show?.(failure);
  refuse(failure);
  await settled();
  vi.restoreAllMocks();
  expect(raised).toEqual(toasts);
  expect(noted()).toHaveLength(toasts[0] === lasting ? 1 : 0);

  // The next write from this page is saved, so the message is no longer needed.
  const { answer } = send();
  await settled();
  answer();
  await settled();
  expect(noted()).toHaveLength(0);
});
