// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { CashMovement, CashSession } from '@torvi/contracts';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { useCurrentCashSession } from '../api/cash.ts';
import { CashMovementSheet } from './CashMovementSheet.tsx';

afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

function Drawer() {
  const [isOpen, setOpen] = useState(false);
  const session = useCurrentCashSession().data;
  return (
    session && (
      <>
        <button type="button" onClick={() => setOpen(true)}>
          Suprimento
        </button>
        <CashMovementSheet
          open={isOpen}
          type="deposit"
          session={session}
          hasEnded={false}
          onClose={() => setOpen(false)}
        />
      </>
    )
  );
}

test('a deposit whose answer got lost is told once, and the same amount again is another one', async () => {
  const answered = new Map<string | null, CashMovement>();
  const drawer = () =>
    Response.json({
      id: 'today',
      totals: { expectedCashCents: 0 },
      movements: [...answered.values()],
    } as CashSession);
  vi.stubGlobal('fetch', async (_url: string, { method, body, headers }: RequestInit) => {
    if (method !== 'POST') return drawer();
    const key = new Headers(headers).get('idempotency-key');
    const isFirst = answered.size === 0;
    const movement = { ...JSON.parse(String(body)), id: `m${answered.size}` };
    if (!answered.has(key)) answered.set(key, movement);
    if (isFirst) throw new TypeError('Failed to fetch');
    return drawer();
  });
  render(
    <QueryClientProvider client={createQueryClient()}>
      <Drawer />
    </QueryClientProvider>,
  );
  const user = userEvent.setup({ delay: 60 });

  for (const booked of [1, 2]) {
    await user.click(await screen.findByRole('button', { name: 'Suprimento' }));
    await user.type(await screen.findByLabelText(/^Valor/), '2000');
    await user.click(screen.getByRole('button', { name: 'Registrar suprimento' }));
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
    expect([...answered.values()].map(({ amountCents }) => amountCents)).toEqual(
      Array(booked).fill(20_00),
    );
  }
});
