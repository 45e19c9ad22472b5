// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { loadSheets } from '@torvi/ui';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { NewCountSheet } from './NewCountSheet.tsx';

/** Bodies of the requests that create a stock count. */
let sent: unknown[] = [];
/**
 * Every POST is answered with this conflict, so the tests never get as far as the page of a new
 * count.
 */
const overlap = {
  code: 'CONFLICT',
  message: 'A contagem #7 já inclui alguns destes produtos.',
  details: { reason: 'COUNT_OVERLAP', countId: 'other', countNumber: 7 },
};

beforeEach(async () => {
  sent = [];
  vi.stubGlobal('fetch', async (_url: string, { method, body }: RequestInit) => {
    // Any other request gets a single category. Its name is in capitals, yet the tests look for
    // "Tops", as the chips change the case.
    if (method !== 'POST') return Response.json([{ id: 'tops', name: 'TOPS' }]);
    sent.push(JSON.parse(String(body)));
    return Response.json({ error: overlap }, { status: 409 });
  });
  await loadSheets();
  render(
    <QueryClientProvider client={new QueryClient()}>
      <MemoryRouter>
        <NewCountSheet open onOpenChange={() => {}} defaultName="Contagem de maio" />
      </MemoryRouter>
    </QueryClientProvider>,
  );
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * Waits for the element, because the category chips appear only after the fake server has
 * answered.
 */
const press = async (role: string, name: string | RegExp) =>
  userEvent.click(await screen.findByRole(role, { name }));

test('a field tells its fault once it was left, all of them after the first try, until they are mended', async () => {
  const name = await screen.findByRole('textbox', { name: /Nome/ });
  await userEvent.clear(name);
  await press('radio', /Produtos/);
  const told = () => screen.queryAllByRole('alert').map(({ textContent }) => textContent);
  // Pressing the scope took the focus from the emptied name, so that fault shows. The missing
  // products stay unmentioned until the first try to submit.
  expect(told()).toEqual(['Dê um nome para a contagem']);
  await press('button', 'Começar a contar');
  expect(told()).toEqual(['Dê um nome para a contagem', 'Escolha ao menos um produto.']);
  await userEvent.type(name, 'Arara');
  expect(told()).toEqual(['Escolha ao menos um produto.']);
  expect(sent).toEqual([]);
});

test('only the chosen scope is sent, and an overlap leads to the other count', async () => {
  await press('radio', /Categorias/);
  await press('button', 'Tops');
  // "Tops" is still chosen in the form at this point, so the empty `categoryIds` expected below
  // shows that `requestOf` leaves it out.
  await press('radio', /Tudo/);
  await press('button', 'Começar a contar');
  await screen.findByRole('button', { name: 'Abrir a contagem #7' });
  const plain = { name: 'Contagem de maio', categoryIds: [], productIds: [], notes: null };
  expect(sent).toEqual([{ ...plain, scope: 'all' }]);
  // Another scope may no longer overlap, so the notice and its button have to go as soon as the
  // scope changes.
  await press('radio', /Categorias/);
  expect(screen.queryByRole('button', { name: /^Abrir a/ })).toBeNull();
});
