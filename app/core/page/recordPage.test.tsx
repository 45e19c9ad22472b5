// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider, useQuery } from '@tanstack/react-query';
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { afterEach, expect, test, vi } from 'vitest';
import { ApiError } from '../api/errors.ts';
import { useRecordId } from '../navigation/useRecordId.ts';
import { RecordPage } from './RecordPage.tsx';

const read = vi.fn<(id: string | undefined) => Promise<string>>();
const id = '0b8f6a52-3d1c-4e7a-9b60-5f2d8c1a7e43';

function Letter() {
  const letterId = useRecordId();
  const record = useQuery({
    queryKey: ['letter', letterId],
    queryFn: () => read(letterId),
    enabled: Boolean(letterId),
  });
  return (
    <RecordPage
      record={record}
      title="Carta"
      back="/cartas"
      skeleton="A carta vem"
      missing={{ title: 'Carta não encontrada', description: 'Ela pode ter sido excluída.' }}
      failed="Não foi possível abrir a carta"
    >
      {(text) => (
        <button type="button" onClick={() => record.refetch()}>
          {text}
        </button>
      )}
    </RecordPage>
  );
}

function open(address: string) {
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  const router = createMemoryRouter([{ path: '/cartas/:id', element: <Letter /> }], {
    initialEntries: [address],
  });
  render(
    <QueryClientProvider client={client}>
      <RouterProvider router={router} />
    </QueryClientProvider>,
  );
  return client;
}

afterEach(() => {
  cleanup();
  vi.resetAllMocks();
});

test('an address that can name no record is answered without asking the server', async () => {
  open('/cartas/constructor');
  expect(await screen.findByRole('heading', { name: 'Carta não encontrada' })).toBeDefined();
  expect(screen.queryByRole('button', { name: 'Tentar de novo' })).toBeNull();
  expect(read).not.toHaveBeenCalled();
});

test.each([
  { status: 404, title: 'Carta não encontrada', canRetry: false },
  { status: 403, title: 'Não foi possível abrir a carta', canRetry: false },
  { status: 0, title: 'Não foi possível abrir a carta', canRetry: true },
])('a failure with status $status', async ({ status, title, canRetry }) => {
  read.mockRejectedValue(new ApiError(status, { message: 'Motivo' }));
  open(`/cartas/${id}`);
  expect(await screen.findByRole('heading', { name: title })).toBeDefined();
  expect(screen.queryByRole('button', { name: 'Tentar de novo' }) !== null).toBe(canRetry);
});

test('a record comes at the second attempt, and stays while she may see it', async () => {
  read.mockRejectedValueOnce(new ApiError(0, { message: 'Sem conexão' }));
  read.mockResolvedValueOnce('Querida Ana');
  const client = open(`/cartas/${id}`);
  await userEvent.click(await screen.findByRole('button', { name: 'Tentar de novo' }));
  const letter = await screen.findByRole('button', { name: 'Querida Ana' });

  read.mockRejectedValueOnce(new ApiError(500, { message: 'Falha' }));
  await userEvent.click(letter);
  await vi.waitFor(() => expect(client.getQueryState(['letter', id])?.status).toBe('error'));
  expect(screen.getByRole('button', { name: 'Querida Ana' })).toBeDefined();

  read.mockRejectedValueOnce(new ApiError(403, { message: 'Ela já foi entregue.' }));
  await userEvent.click(letter);
  expect(await screen.findByText('Ela já foi entregue.')).toBeDefined();
  expect(screen.queryByRole('button', { name: 'Querida Ana' })).toBeNull();
});
