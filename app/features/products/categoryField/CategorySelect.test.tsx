// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { productKeys } from '../api/keys.ts';
import { CategorySelect } from './CategorySelect.tsx';

const onChange = vi.fn<(id: string, name: string | null) => void>();
const onSubmit = vi.fn();
/** Response of the fake server to a new category. */
const create = vi.fn<(body: unknown) => Response | Promise<Response>>();

// Each test starts with one category in the cache and a field with no choice, inside a real form,
// so that an unwanted submit would be noticed.
beforeEach(() => {
  // Only a POST reaches `create`, and it gets just the body, so tests can compare the JSON text.
  // Other requests get the same list as the cache.
  vi.stubGlobal('fetch', async (_url: string, { method, body }: RequestInit) =>
    method === 'POST' ? create(body) : Response.json([{ id: 'tops', name: 'Tops' }]),
  );
  // By default, cached data counts as fresh for a second, so the prepared list needn't be loaded
  // again on the first render.
  const cache = new QueryClient({ defaultOptions: { queries: { staleTime: 1_000 } } });
  cache.setQueryData(productKeys.categories, [{ id: 'tops', name: 'Tops' }]);
  render(
    <QueryClientProvider client={cache}>
      <form onSubmit={onSubmit}>
        <CategorySelect value="" onChange={onChange} canCreate />
        <button type="submit">Salvar</button>
      </form>
    </QueryClientProvider>,
  );
});
// Resetting also drops recorded calls and unused one-time answers, which would otherwise leak into
// the next test.
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
  vi.resetAllMocks();
});

/**
 * Opens the name field and types into it. `{Enter}` in the text is pressed as a key, so one call
 * can also confirm the name.
 */
async function name(text: string) {
  await userEvent.click(screen.getByRole('button', { name: 'Nova categoria' }));
  // Typed slowly, because faster keys would count as a barcode reader.
  await userEvent.setup({ delay: 60 }).type(screen.getByRole('textbox'), text);
}

test('a name that the shop has already chooses that category, without a call', async () => {
  await name(' TOPS {Enter}');
  expect(onChange.mock.calls).toEqual([['tops', 'Tops']]);
  expect(create).not.toHaveBeenCalled();
  // Shows that Enter was kept from the surrounding form.
  expect(onSubmit).not.toHaveBeenCalled();
});

test('a new category is created and chosen; a refused one keeps its name', async () => {
  const refusal = { error: { code: 'INTERNAL', message: 'Não deu.' } };
  create.mockReturnValueOnce(Response.json(refusal, { status: 500 }));
  create.mockReturnValueOnce(Response.json({ id: 'praia', name: 'Praia' }));
  await name('Praia{Enter}');
  // The button is busy during the request, so this waits for the refusal before the text is
  // checked.
  const button = await screen.findByRole('button', { name: 'Criar', busy: false });
  expect(screen.getByRole<HTMLInputElement>('textbox').value).toBe('Praia');
  await userEvent.click(button);
  await waitFor(() => expect(onChange.mock.calls).toEqual([['praia', 'Praia']]));
  // Two equal bodies, one per attempt: the first by Enter, the second by the button.
  expect(create.mock.calls).toEqual([['{"name":"Praia"}'], ['{"name":"Praia"}']]);
  expect(screen.getByRole('combobox')).toBeDefined();
});

test('after "Cancelar" a late answer leaves the field alone', async () => {
  let answer = (_response: Response) => {};
  create.mockReturnValueOnce(
    new Promise((resolve) => {
      // Keeps the resolver, so the test can answer after the cancel.
      answer = resolve;
    }),
  );
  await name('Praia{Enter}');
  await userEvent.click(screen.getByRole('button', { name: 'Cancelar' }));
  answer(Response.json({ id: 'praia', name: 'Praia' }));
  // The new option proves that the late answer was processed. Without this wait, the next check
  // could pass too early.
  expect(await screen.findByRole('option', { name: 'Praia' })).toBeDefined();
  expect(onChange).not.toHaveBeenCalled();
});
