// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { ProductListItem } from '@torvi/contracts';
import { loadSheets } from '@torvi/ui';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ProductPickerSheet } from './ProductPickerSheet.tsx';

// Grants every permission, so the picker needs no session here. Vitest moves this call above the
// imports, so the picker already gets the replacement.
vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => true }));

/**
 * The name doubles as the id. The picker compares products by id, so two products in one test need
 * different names.
 */
const product = (name: string, changes: Partial<ProductListItem> = {}): ProductListItem => ({
  id: name,
  name,
  thumbUrl: null,
  imageUrl: null,
  categoryName: null,
  hasVariants: false,
  variantsCount: 0,
  isActive: true,
  showInCatalog: true,
  isFeatured: false,
  code: null,
  barcode: null,
  priceCents: 10_00,
  promoPriceCents: null,
  costCents: null,
  manageStock: true,
  stock: 0,
  minStock: null,
  unit: 'un',
  ...changes,
});
const shirt = product('Camisa', { code: 'C1', hasVariants: true, variantsCount: 1 });
const belt = product('Cinto');

/** Search texts of the requests that reached the server. Null: a request without a search. */
let asked: (string | null)[] = [];

beforeEach(async () => {
  asked = [];
  vi.stubGlobal('fetch', async (url: string) => {
    // The base address only makes a relative URL parseable. The search text is all that is read
    // from the request.
    const q = new URL(url, 'http://shop').searchParams.get('q');
    asked.push(q);
    // A request without a search returns both products, because every name includes the empty
    // string. The comparison is case-sensitive, unlike what a user might expect of a search.
    const items = [shirt, belt].filter(({ name }) => name.includes(q ?? ''));
    return Response.json({ items, page: 1, pageSize: 30, total: items.length });
  });
  await loadSheets();
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

test('several products are handed over as chosen, and what was not confirmed is forgotten', async () => {
  const onPickMany = vi.fn();
  // One client for all renders, so reopening the sheet doesn't start with a new cache.
  const cache = new QueryClient();
  const picker = (open: boolean) => (
    <QueryClientProvider client={cache}>
      <ProductPickerSheet
        open={open}
        onOpenChange={() => {}}
        multiple
        initialSelected={[belt]}
        onPickMany={onPickMany}
        confirmLabel="Contar"
      />
    </QueryClientProvider>
  );
  const { rerender } = render(picker(true));

  const row = (name: RegExp) => screen.findByRole('button', { name });
  // The belt is chosen from the start, so this click removes it and leaves nothing to confirm.
  await userEvent.click(await row(/Cinto.*Sem código/));
  expect(
    screen.getByRole('button', { name: 'Escolha os produtos' }).matches('[aria-disabled=true]'),
  ).toBe(true);

  // Closing without confirming drops the removal. The reopened sheet starts again from
  // initialSelected, so the belt is chosen and the shirt is added after it.
  rerender(picker(false));
  rerender(picker(true));
  await userEvent.click(await row(/Camisa.*C1 · 1 variação/));
  await userEvent.click(screen.getByRole('button', { name: 'Contar 2 produtos' }));
  // The outer array holds the calls, the next one the arguments of the single call, and the
  // innermost one the products in the order of choice.
  expect(onPickMany.mock.calls).toEqual([[[belt, shirt]]]);
});

test('what is typed quickly is one request, without the spaces around it', async () => {
  render(
    <QueryClientProvider client={new QueryClient()}>
      <ProductPickerSheet open onOpenChange={() => {}} onPick={() => {}} />
    </QueryClientProvider>,
  );
  const field = await screen.findByRole('searchbox', { name: 'Buscar produto' });
  await userEvent.type(field, '  Cin');
  // The shirt disappears once the filtered list is shown. Only then is the list of requests
  // complete enough to compare.
  await waitFor(() => expect(screen.queryByRole('button', { name: /Camisa/ })).toBeNull());
  // Null is the request made on opening. A request per letter would have left 'C' and 'Ci' in
  // between.
  expect(asked).toEqual([null, 'Cin']);
});
