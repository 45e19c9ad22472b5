import { connectToastOutlet, type ToastRequest } from '@torvi/ui';
import { expect, test } from 'vitest';
import { ReauthCanceled } from '../session/ReauthCanceled.ts';
import { createQueryClient } from './queryClient.ts';

test.each([
  {
    what: 'a failure nobody else shows',
    silent: false,
    failure: new Error('Não salvou'),
    toasts: 1,
  },
  { what: 'one that its screen shows', silent: true, failure: new Error('Não salvou'), toasts: 0 },
  { what: 'a change of mind', silent: false, failure: new ReauthCanceled(), toasts: 0 },
])('$what raises $toasts toasts', async ({ silent, failure, toasts }) => {
  const shown: ToastRequest[] = [];
  connectToastOutlet({ show: (toast) => shown.push(toast), dismiss: () => {} });
  const mutation = createQueryClient()
    .getMutationCache()
    .build(createQueryClient(), { mutationFn: () => Promise.reject(failure), meta: { silent } });
  await mutation.execute(undefined).catch(() => {});
  expect(shown).toHaveLength(toasts);
});
