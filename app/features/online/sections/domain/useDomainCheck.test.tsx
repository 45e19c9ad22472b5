// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, renderHook, waitFor } from '@testing-library/react';
import type { CatalogSettings, CustomDomainCheck } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { useDomainCheck } from './useDomainCheck.ts';

/** Functions that answer the requests to the mocked server, in the order of the requests. */
const waiting = vi.hoisted(() => [] as ((check: Partial<CustomDomainCheck>) => void)[]);
vi.mock('#core/api/client.ts', () => ({
  api: { post: () => new Promise((resolve) => waiting.push(resolve)) },
}));
afterEach(cleanup);

const withDomain = (customDomain: string | null, customDomainVerifiedAt: string | null = null) =>
  ({ customDomain, customDomainVerifiedAt }) as CatalogSettings;

const answer = (position: number, check: Partial<CustomDomainCheck>) =>
  act(async () => {
    waiting[position]?.(check);
    await new Promise((resolve) => setTimeout(resolve));
  });

test('each saved domain is looked up once, and only its own answer counts', async () => {
  const client = createQueryClient();
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  );
  const { result, rerender } = renderHook(useDomainCheck, {
    wrapper,
    initialProps: withDomain('www.flor.example'),
  });
  await act(async () => rerender(withDomain('www.praia.example')));
  expect(waiting).toHaveLength(2);

  const verifiedAt = '2026-03-05T12:00:00.000Z';
  await answer(0, { verified: true, verifiedAt });
  expect(result.current).toMatchObject({ isChecking: true, check: undefined, verifiedAt: null });
  await answer(1, { verified: false, message: 'Nada ainda' });
  expect(result.current).toMatchObject({ isChecking: false, check: { message: 'Nada ainda' } });

  // The instructions stay on screen during a new check, because the user may be copying from them.
  act(() => void result.current.verify());
  await waitFor(() => expect(result.current.isChecking).toBe(true));
  expect(result.current.check?.message).toBe('Nada ainda');
  await answer(2, { verified: true, verifiedAt });
  expect(result.current.verifiedAt).toBe(verifiedAt);

  // The first domain is saved again and is already verified: the other domain's result is dropped, and no new check
  // starts.
  await act(async () => rerender(withDomain('www.flor.example', verifiedAt)));
  expect(result.current).toMatchObject({ isChecking: false, check: undefined, verifiedAt });
  expect(waiting).toHaveLength(3);
});
