// @vitest-environment happy-dom
import { MutationObserver } from '@tanstack/react-query';
import type { SessionRecord } from '@torvi/contracts';
import { expect, test, vi } from 'vitest';
import { tryClaimPage } from '../platform/pageOwner.ts';
import { changedBy } from './changedBy.ts';
import { createQueryClient } from './queryClient.ts';

const noted = () => Object.keys(localStorage).filter((key) => key.startsWith('tv.write.'));

test('a write is unsure until its answer is there, not until the screen has dealt with the answer', async () => {
  const client = createQueryClient();
  tryClaimPage({ user: { id: 'ana' }, company: { id: 'azul' } } as SessionRecord);
  let answer = () => {};
  const write = new MutationObserver(client, {
    mutationFn: () => new Promise<void>((resolve) => (answer = resolve)),
    onSuccess: () => new Promise(() => {}),
    meta: { changes: changedBy.fiado },
  });
  void write.mutate();
  await vi.waitFor(() => expect(noted()).toHaveLength(1));
  answer();
  await vi.waitFor(() => expect(noted()).toHaveLength(0));
});
