// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { AccountTransfer } from '@torvi/contracts';
import { ConfirmProvider } from '@torvi/ui';
import { afterEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { TransferList } from './TransferList.tsx';

// The list renders without a session provider. The stub has just the company's time zone, so a
// component in this tree that reads another field of the member needs that field added here.
vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({ company: { timezone: 'America/Sao_Paulo' } }),
}));
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * The index gives each transfer its own id and description, so a test can tell rows apart by text.
 * `reconciled: false` matters, because a reconciled row has a disabled delete button.
 */
const transferOf = (index: number): AccountTransfer => ({
  id: `t${index}`,
  date: '2025-03-10',
  amountCents: 100,
  fromAccount: { name: 'Gaveta' },
  toAccount: { name: null },
  description: `Depósito ${index}`,
  reconciled: false,
});

test('when the only transfer of the last page is deleted, the page before it comes', async () => {
  // With 30 transfers per page, 31 fill the first page and leave `Depósito 31` alone on the
  // second.
  let kept = Array.from({ length: 31 }, (_, index) => transferOf(index + 1));
  // The stub keeps its state in `kept`, so a list request after the deletion gets the shorter list
  // and the new total.
  vi.stubGlobal('fetch', async (address: string, { method }: RequestInit) => {
    const url = new URL(address, 'http://shop.example');
    if (method === 'DELETE') {
      kept = kept.filter(({ id }) => !url.pathname.endsWith(`/${id}`));
      return new Response(null, { status: 204 });
    }
    if (url.pathname.endsWith('/accounts')) return Response.json({ accounts: [] });
    const page = Number(url.searchParams.get('page'));
    // Page 2 is `slice(30, 60)`: one item at first, none after the deletion, when `total` is 30.
    const items = kept.slice((page - 1) * 30, page * 30);
    return Response.json({ items, page, pageSize: 30, total: kept.length });
  });
  render(
    <QueryClientProvider client={createQueryClient()}>
      <ConfirmProvider>
        <TransferList onAdd={() => {}} />
      </ConfirmProvider>
    </QueryClientProvider>,
  );
  const user = userEvent.setup();
  await user.click(await screen.findByRole('button', { name: 'Mais antigas' }));
  await screen.findByText('Depósito 31');
  // `getByRole` fails on more than one match, so this also relies on the page having a single row.
  // The pattern matches just the start, because the label goes on with the amount and the
  // accounts.
  await user.click(screen.getByRole('button', { name: /^Excluir transferência/ }));
  await user.click(await screen.findByRole('button', { name: 'Excluir' }));
  // `Depósito 30` is the last item of page 1, so it can appear only if the list went back a page.
  await screen.findByText('Depósito 30');
  expect(screen.queryByText(/Página/)).toBeNull();
});
