// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { FinanceEntry } from '@torvi/contracts';
import { afterEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { EntryFormSheet } from './EntryFormSheet.tsx';

vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({
    company: { timezone: 'America/Sao_Paulo', settings: { payment: { methods: [] } } },
  }),
  useAuth: () => ({ me: null }),
}));
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

test.each([
  { outcome: 'did arrive', closes: true },
  { outcome: 'did not', closes: false },
  { outcome: 'did not, like the list of its day before', closes: false, isListLost: true },
])('the answer got lost, and the bill $outcome', async ({ closes, isListLost }) => {
  const coffee = { id: 'before', type: 'expense', amountCents: 20_00 };
  const booked = [coffee as FinanceEntry];
  let isLineDown = false;
  let repairLine = () => {};
  const lineIsBack = new Promise<void>((resolve) => {
    repairLine = resolve;
  });
  vi.stubGlobal('fetch', async (url: string, { method, body }: RequestInit) => {
    if (method === 'POST') {
      if (closes) booked.push({ ...JSON.parse(String(body)), id: 'new' });
      isLineDown = true;
      throw new TypeError('Failed to fetch');
    }
    if (isLineDown) await lineIsBack;
    else if (isListLost && url.includes('/finance/entries')) throw new TypeError('Failed to fetch');
    if (url.includes('/finance/entries')) return Response.json({ items: booked });
    return Response.json(url.includes('/accounts') ? { accounts: [] } : []);
  });
  const onOpenChange = vi.fn();
  render(
    <QueryClientProvider client={createQueryClient()}>
      <EntryFormSheet open onOpenChange={onOpenChange} entry={null} type="expense" />
    </QueryClientProvider>,
  );
  await userEvent.type(await screen.findByLabelText(/^Descrição/), 'Café');
  fireEvent.change(screen.getByLabelText(/^Valor/), { target: { value: '20,00' } });
  const save = screen.getByRole<HTMLButtonElement>('button', { name: 'Salvar lançamento' });
  await userEvent.click(save);

  await screen.findByText(/A resposta do servidor se perdeu/);
  expect(save.disabled).toBe(true);
  repairLine();
  await waitFor(() => expect(screen.queryByText(/A resposta do servidor se perdeu/)).toBeNull());
  expect(onOpenChange.mock.calls).toEqual(closes ? [[false]] : []);
  expect(save.disabled).toBe(false);
});
