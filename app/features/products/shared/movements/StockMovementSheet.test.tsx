// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import type { ManualMovementKind } from './manualMovements.ts';
import { StockMovementSheet } from './StockMovementSheet.tsx';
import type { DraftMovement, StockMovementTarget } from './typedMovement.ts';

vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => true }));
beforeAll(() => {
  vi.stubGlobal('fetch', async () => Response.json([{ variantId: null, quantity: 2 }]));
});
afterEach(cleanup);
afterAll(() => vi.unstubAllGlobals());

const closed = vi.fn();

function sheet(
  target: StockMovementTarget,
  onDraftSubmit?: (movement: DraftMovement) => void,
  initialType: ManualMovementKind = 'exit',
) {
  return (
    <QueryClientProvider client={new QueryClient()}>
      <StockMovementSheet
        open
        onOpenChange={closed}
        target={target}
        initialType={initialType}
        onDraftSubmit={onDraftSubmit}
      />
    </QueryClientProvider>
  );
}

const quantity = () => screen.getByRole<HTMLInputElement>('textbox', { name: 'Quantidade' });

test('a new product hands its movement back, and never ends below 0', async () => {
  const submitted = vi.fn();
  render(sheet({ name: 'Boné', stock: 3 }, submitted));
  await userEvent.clear(quantity());
  await userEvent.type(quantity(), '5');
  expect(screen.getByText(/^3 un/).textContent).toBe('3 un → 0 un');
  expect(screen.getAllByRole('textbox')).toHaveLength(1);

  await userEvent.click(screen.getByRole('button', { name: 'Aplicar' }));
  expect(submitted).toHaveBeenCalledWith({ variantKey: null, type: 'exit', quantity: 5 });
  expect(closed).toHaveBeenCalledWith(false);
});

test('a sale made meanwhile changes the balance, not what was typed', async () => {
  const product = { productId: 'cap', name: 'Boné', stock: 9 };
  const { rerender } = render(sheet(product));
  await userEvent.clear(quantity());
  await userEvent.type(quantity(), '2');
  rerender(sheet({ ...product, stock: 8 }));
  expect(quantity().value).toBe('2');
  expect(screen.getByText(/^8 un/).textContent).toBe('8 un → 6 un');
});

test('pieces of orders are left out of the first entry, when the stock is still 0', async () => {
  const product = { productId: 'cap', name: 'Boné' };
  const { rerender } = render(sheet({ ...product, stock: 0 }, undefined, 'entry'));
  const text =
    '2 un na prateleira já são de pedidos. Deixe fora da contagem. Peças que chegaram agora entram todas.';
  await screen.findByText(text);
  rerender(sheet({ ...product, stock: 5 }, undefined, 'entry'));
  expect(screen.queryByText(text)).toBeNull();
});
