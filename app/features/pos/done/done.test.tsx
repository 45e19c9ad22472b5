// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { readSettings } from '@torvi/contracts';
import { preventKeyRepeat } from '@torvi/ui';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { pageOwnerKey } from '#core/platform/pageOwner.ts';
import { createQueryClient } from '#core/query/queryClient.ts';
import { anOrder, aPayment } from '#features/orders/shared/testing.ts';
import type { OfflineReceipt } from '../checkout/offlineReceipt.ts';
import { useOutboxStore } from '../outbox/useOutboxStore.ts';
import { openPageOf } from '../testing/counter.ts';
import type { SaleHandover } from './completedSale.ts';
import { SuccessPage } from './SuccessPage.tsx';

const shop = vi.hoisted(() => {
  window.torviDesktop = { isDesktop: true, printHtml: async () => {} };
  return { autoPrint: false, isWide: false };
});
const settings = readSettings();
vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({
    company: {
      name: 'Maré',
      settings: { ...settings, receipt: { ...settings.receipt, autoPrint: shop.autoPrint } },
    },
  }),
}));

beforeEach(() => {
  Object.assign(shop, { autoPrint: false, isWide: false });
  vi.stubGlobal('matchMedia', (query: string) => ({
    matches: query.includes('reduced-motion') || (shop.isWide && query.includes('min-width')),
    addEventListener() {},
    removeEventListener() {},
  }));
});
afterEach(() => {
  vi.useRealTimers();
  cleanup();
  vi.unstubAllGlobals();
});

function finish({ order, ...handover }: Partial<SaleHandover>) {
  vi.stubGlobal('fetch', async () => Response.json(order));
  const client = createQueryClient();
  openPageOf();
  const state: SaleHandover = { owner: pageOwnerKey(), order, ...handover };
  const router = createMemoryRouter(
    [
      { path: '/vender/concluido/:id', element: <SuccessPage /> },
      { path: '*', element: null },
    ],
    {
      initialEntries: [{ pathname: `/vender/concluido/${order?.id ?? 'offline'}`, state }],
    },
  );
  render(
    <QueryClientProvider client={client}>
      <RouterProvider router={router} />
    </QueryClientProvider>,
  );
  return router;
}

const main = () => screen.getByRole('main').textContent;

test('a recorded sale shows the change, what counts as paid and what is missing', () => {
  const payments = [
    aPayment({ amountCents: 50_00 }),
    aPayment({ id: 'reversed', label: 'Vale', canceledAt: '2024-03-05T18:00:00Z' }),
  ];
  const order = { paidCents: 50_00, paymentStatus: 'partial', changeCents: 50_00 } as const;
  finish({ order: anOrder({ ...order, payments }) });
  expect(main()).toContain('#0012 · Ana Souza');
  expect(main()).toContain('2x Legging · M · Preta');
  expect(main()).toMatch(/Troco(R\$ 50,00)+/);
  expect(main()).toContain('DinheiroR$ 50,00Pagamento pendente: R$ 150,00');
  expect(main()).not.toContain('Vale');
});

test('a lent bag is no sale: it tells when it is due back, and asks for no money', () => {
  const lent = anOrder({
    ...{ isConditional: true, status: 'open', completedAt: null, payments: [] },
    ...{ paymentStatus: 'unpaid', paidCents: 0, conditionalDueAt: '2024-03-08T23:00Z' },
  });
  finish({ order: lent });
  expect(main()).toContain('Condicional registrada!');
  expect(main()).toContain('Devolver até 08/03/2024');
  expect(main()).not.toMatch(/pendente|[Rr]ecibo|[Vv]enda /);
});

test('an order that is still to be paid is sent as one, not as a receipt', async () => {
  const opened = vi.spyOn(window, 'open').mockReturnValue(null);
  const message = () => new URL(String(opened.mock.lastCall?.[0])).searchParams.get('text');
  const send = () => userEvent.click(screen.getByRole('button', { name: /pelo WhatsApp/ }));
  const ordered = { status: 'open', completedAt: null, paymentStatus: 'partial' } as const;
  finish({ order: anOrder({ ...ordered, paidCents: 50_00 }) });
  expect(main()).toContain('Pedido registrado!');
  await send();
  expect(message()).toMatch(/^\*Pedido #0012 · Maré\*.*\nFalta pagar: R\$ 150,00\n/s);
  cleanup();
  finish({ order: anOrder() });
  await send();
  expect(message()).toContain('Recibo da venda #0012');
});

test('a sale kept on the device says so and offers nothing that needs the server', () => {
  const receipt: OfflineReceipt = {
    kind: 'Venda',
    clientRequestId: 'request',
    totalCents: 80_00,
    changeCents: 0,
    itemsCount: 1,
    customerName: null,
    customerPhone: null,
    lines: [
      { key: 'top:m', name: 'Top', variantName: 'M', unit: 'un', quantity: 1, totalCents: 80_00 },
    ],
    payments: [{ method: 'pix', amountCents: 80_00 }],
    conditionalDueAt: null,
    createdAt: '2024-03-05T17:05:00Z',
  };
  useOutboxStore.setState({
    items: [
      {
        ...receipt,
        companyId: 'store',
        input: { clientRequestId: 'request' },
        state: 'waiting',
      },
    ],
  });
  finish({ receipt });
  expect(main()).toContain(
    'Venda salva! Está tudo salvo neste aparelho e será enviado sozinho assim que o Torvi responder.',
  );
  expect(main()).toContain('1x Top · MR$ 80,00PixR$ 80,00');
  expect(main()).not.toContain('Troco');
  expect(screen.getAllByRole('button').map((button) => button.textContent)).toEqual(['Nova venda']);
  expect(screen.queryByRole('link')).toBeNull();

  cleanup();
  const deposit = { payments: [{ method: 'pix' as const, amountCents: 30_00 }] };
  finish({ receipt: { ...receipt, ...deposit } });
  expect(main()).toContain('PixR$ 30,00Pagamento pendente: R$ 50,00');

  // Only an order that isn't confirmed yet can lose its piece to another customer. A deposit confirms it.
  for (const { advises, ...ordered } of [
    { advises: true, payments: [], takesLastPiece: true },
    { advises: false, payments: [], takesLastPiece: false },
    { advises: false, ...deposit, takesLastPiece: true },
  ]) {
    cleanup();
    finish({ receipt: { ...receipt, kind: 'Pedido', ...ordered } });
    expect(main().includes('Confirme o pedido para guardar a última peça.')).toBe(advises);
  }
});

test('Enter starts the next sale on a computer, but no held key, barcode reader or Enter too many does', async () => {
  vi.useFakeTimers({ toFake: ['performance'] });
  preventKeyRepeat();
  shop.isWide = true;
  const router = finish({ order: anOrder() });
  const button = screen.getByRole('button', { name: /Nova venda/ });
  expect(document.activeElement).toBe(button);

  const press = (key: string, init: KeyboardEventInit = {}) =>
    button.dispatchEvent(
      new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true, ...init }),
    );
  expect(press('Enter', { repeat: true })).toBe(false);
  expect(press('7')).toBe(true);
  expect(press('Enter')).toBe(false);
  vi.advanceTimersByTime(60);
  expect(press('Enter')).toBe(true);

  act(() => button.click());
  vi.advanceTimersByTime(500);
  expect(router.state.location.pathname).toBe('/vender/concluido/order');
  act(() => button.click());
  await waitFor(() => expect(router.state.location.pathname).toBe('/vender'));
});

test('a store that prints by itself is led to the receipt once', async () => {
  shop.autoPrint = true;
  const router = finish({ order: anOrder() });
  const address = () => router.state.location.pathname + router.state.location.search;
  await waitFor(() => expect(address()).toBe('/recibo/order?auto=1'));

  await act(() => router.navigate(-1));
  expect(main()).toContain('Venda registrada!');
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(address()).toBe('/vender/concluido/order');
});

test.each([
  { what: 'without its sale', handover: {} },
  { what: 'of a sale by another user', handover: { order: anOrder(), owner: 'bia store' } },
])('a confirmation $what leads to the next sale', async ({ handover }) => {
  const router = finish(handover);
  await waitFor(() =>
    expect(router.state.location).toMatchObject({ pathname: '/vender', state: null }),
  );
});

test('the URL of a confirmation leads to the order when it is opened again', async () => {
  const router = finish({ order: anOrder() });
  await act(() => router.navigate('/vender/concluido/order'));
  await waitFor(() => expect(router.state.location.pathname).toBe('/pedidos/order'));
});
