// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, render, waitFor } from '@testing-library/react';
import { connectToastOutlet } from '@torvi/ui';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { api } from '#core/api/client.ts';
import { createQueryClient } from '#core/query/queryClient.ts';
import type { PaymentEntry } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { useFollowUpStore } from '../followUp/useFollowUpStore.ts';
import { syncOutbox } from '../outbox/syncOutbox.ts';
import { useOutboxStore } from '../outbox/useOutboxStore.ts';
import { applyCoupon, couponRequest } from '../saleSheets/coupon.ts';
import { useRevalidatedCoupon } from '../saleSheets/useRevalidatedCoupon.ts';
import {
  cash,
  FakeServer,
  legging,
  type Mishap,
  storeId,
  userId,
  wholeSale,
} from '../testing/counter.ts';
import { deviceDatabase } from '../testing/fakeDeviceDatabase.ts';
import { useCheckout } from './useCheckout.ts';

vi.mock('idb-keyval', () => import('../testing/fakeDeviceDatabase.ts'));
vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({ company: { id: storeId }, user: { id: userId } }),
}));

let server: FakeServer;
let toasts: string[];

beforeEach(() => {
  deviceDatabase.reset();
  server = new FakeServer();
  toasts = [];
  vi.stubGlobal('fetch', server.fetch);
  connectToastOutlet({ show: ({ title }) => toasts.push(title), dismiss: () => {} });
  useFollowUpStore.setState({ followUps: [] });
  cart().clear();
  cart().addProduct(legging);
});
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const cart = () => useCartStore.getState();

/** The payment screen with nothing on it but the checkout and the check of the coupon. */
function Payment() {
  checkout = useCheckout();
  useRevalidatedCoupon();
  return null;
}
let checkout: ReturnType<typeof useCheckout> | undefined;

function openPayment() {
  const client = createQueryClient();
  const router = createMemoryRouter(
    [
      { path: '/vender/pagamento', element: <Payment /> },
      { path: '*', element: null },
    ],
    { initialEntries: ['/vender', '/vender/pagamento'] },
  );
  render(
    <QueryClientProvider client={client}>
      <RouterProvider router={router} />
    </QueryClientProvider>,
  );
  const press = (payment = cash) => act(() => checkout?.submit([payment], wholeSale));
  const isAnswered = () => waitFor(() => expect(client.isMutating()).toBe(0));
  return {
    address: () => router.state.location,
    goBack: () => act(() => router.navigate(-1)),
    press,
    async charge(payment = cash) {
      press(payment);
      await isAnswered();
    },
    async saveOrder(...deposit: PaymentEntry[]) {
      act(() => checkout?.submit(deposit, { ...wholeSale, complete: false }));
      await isAnswered();
    },
  };
}

test('a sale is booked once, however often the button is pressed, and ends the cart', async () => {
  const payment = openPayment();
  payment.press();
  await payment.charge();
  const [id] = server.booked.keys();
  expect(payment.address()).toMatchObject({
    pathname: `/vender/concluido/${id}`,
    state: { order: { id } },
  });
  expect(cart().lines).toEqual([]);
  expect(server.calls).toHaveLength(1);
  // The payment screen is not behind the confirmation.
  await payment.goBack();
  expect(payment.address().pathname).toBe('/vender');
});

test.each<{ mishap: Mishap }>([
  { mishap: 'lose' },
  { mishap: 'disconnect' },
  { mishap: 'portal' },
  { mishap: 'gate' },
  { mishap: 'proxy' },
  { mishap: 'gateway' },
  { mishap: 'blocked' },
])('after "$mishap" the sale waits on the device, and is booked once', async ({ mishap }) => {
  server.mishaps = [mishap];
  const payment = openPayment();
  await payment.charge();
  expect(payment.address()).toMatchObject({
    pathname: '/vender/concluido/offline',
    state: { receipt: { totalCents: 100_00, changeCents: 20_00, itemsCount: 1 } },
  });
  // The confirmation says it under its heading.
  expect(toasts).toEqual([]);
  expect(cart().lines).toEqual([]);

  await syncOutbox(storeId);
  expect(server.booked.size).toBe(1);
});

test('a sale made offline keeps its prices and its seller until it is sent', async () => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValueOnce(false);
  await openPayment().charge();
  expect(server.calls).toEqual([]);
  expect(toasts).toEqual([]);
  expect(useOutboxStore.getState().items).toMatchObject([
    {
      companyId: storeId,
      input: {
        sellerId: userId,
        createdOfflineAt: expect.any(String),
        items: [{ productId: legging.id, unitPriceCents: 100_00 }],
      },
    },
  ]);
});

test('a sale that was booked although the server failed is not booked again, not even after a reload', async () => {
  server.mishaps = ['crash', 'crash'];
  const payment = openPayment();
  await payment.charge();
  expect(toasts).toEqual(['Erro no servidor.']);
  expect(cart().lines).toHaveLength(1);
  await payment.charge();

  const saved = localStorage.getItem('tv.cart') ?? '';
  cart().clear();
  localStorage.setItem('tv.cart', saved);
  await useCartStore.persist.rehydrate();
  // The screen has forgotten what the customer handed over.
  await payment.charge({ ...cash, method: 'pix', methodId: 'pix', receivedCents: null });
  expect(server.calls).toHaveLength(3);
  expect(server.booked.size).toBe(1);
  expect(toasts.at(-1)).toBe('A venda já estava registrada em Dinheiro.');
});

test('after an unclear failure, the next customer may take the same goods', async () => {
  server.mishaps = ['crash'];
  const payment = openPayment();
  await payment.charge();
  cart().clear();
  cart().addProduct(legging);
  await payment.charge();
  expect(server.booked.size).toBe(2);
});

const customer = { id: userId, name: 'Joana', phone: null, balanceCents: 0 };

/** The sale was recorded, but a power cut brings back the cart that it had before. */
async function recordAndBringBack(begin: () => void, record = openPayment().charge) {
  const before = localStorage.getItem('tv.cart') ?? '';
  begin();
  await record();
  localStorage.setItem('tv.cart', before);
  await useCartStore.persist.rehydrate();
  cleanup();
}
const failAfterBooking = () => server.mishaps.push('crash');
const goOffline = () => vi.spyOn(navigator, 'onLine', 'get').mockReturnValueOnce(false);
const recorded = () => server.booked.size + useOutboxStore.getState().items.length;
const followUps = () => useFollowUpStore.getState().followUps;

async function chargeAgain() {
  await openPayment().charge();
  await waitFor(() => expect(checkout?.changedSale.open).toBe(true));
}

test('a cart that changes after it was booked asks what it is, and leaves the rest to be paid', async () => {
  await recordAndBringBack(failAfterBooking);
  cart().setCustomer(customer);
  cart().setDiscount({ type: 'percent', value: 10 });
  cart().addProduct(legging);
  await chargeAgain();
  const question = 'Esta venda já foi registrada (#0123, R$ 100,00). É outra venda?';
  expect(checkout?.changedSale.title).toBe(question);
  expect(recorded()).toBe(1);
  const asked = cart();
  // Another tab adds to the same cart.
  act(() => cart().addCustom('Canga', 30_00));
  expect(checkout?.changedSale.description).toContain('1x Canga');
  act(() => checkout?.changedSale.onAnswer(false));
  // By her, and at the price that was agreed.
  const discount = { type: 'percent', value: 10 };
  expect(cart()).toMatchObject({ customer, discount, lines: [{ quantity: 1 }, { name: 'Canga' }] });
  expect(followUps()).toEqual([]);

  act(() => useCartStore.setState(asked));
  cleanup();
  await chargeAgain();
  act(() => checkout?.changedSale.onAnswer(true));
  await waitFor(() => expect(cart().lines).toEqual([]));
  expect(recorded()).toBe(2);
});

test('a cart that changes while its sale waits on the device takes its place, or is another one', async () => {
  await recordAndBringBack(goOffline);
  cart().addProduct(legging);
  await chargeAgain();
  expect(checkout?.changedSale.title).toContain('(R$ 100,00)');
  const asked = cart();
  act(() => checkout?.changedSale.onAnswer(false));
  await waitFor(() => expect(cart().lines).toEqual([]));
  expect(useOutboxStore.getState().items).toMatchObject([{ itemsCount: 2 }]);

  act(() => useCartStore.setState({ ...asked, notes: 'Presente' }));
  cleanup();
  await chargeAgain();
  act(() => checkout?.changedSale.onAnswer(true));
  await waitFor(() => expect(cart().lines).toEqual([]));
  expect(recorded()).toBe(2);
});

test('what a booked sale has too much is to be returned in it', async () => {
  cart().addProduct(legging);
  await recordAndBringBack(failAfterBooking);
  cart().setQuantity(cart().lines[0]?.key ?? '', 1);
  await chargeAgain();
  expect(checkout?.changedSale.description).toContain('devolver na venda #0123: 1x Legging');
  act(() => checkout?.changedSale.onAnswer(false));
  expect(cart().lines).toEqual([]);
  expect(followUps()).toMatchObject([{ number: 123, surplus: [{ returnedQty: 1 }] }]);
  expect(toasts).toEqual(['Erro no servidor.']);
});

const deposit = { ...cash, amountCents: 20_00, receivedCents: 20_00 };

test('a deposit for an order that was booked without it is left to be noted there', async () => {
  await recordAndBringBack(failAfterBooking, () => openPayment().saveOrder());
  await openPayment().saveOrder(deposit);
  expect(followUps()).toMatchObject([{ number: 123, unnotedCents: 20_00 }]);
  expect(toasts).toEqual(['Erro no servidor.']);
});

test('a deposit for an order that waits on the device joins it', async () => {
  await recordAndBringBack(goOffline, () => openPayment().saveOrder());
  await openPayment().saveOrder(deposit);
  expect(useOutboxStore.getState().items).toMatchObject([
    { input: { payments: [{ amountCents: 20_00 }] } },
  ]);
  expect(toasts).toEqual([]);
});

test('an answer that comes late takes nothing from the next customer', async () => {
  let arrive = () => {};
  const arrival = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  const payment = openPayment();
  vi.stubGlobal('fetch', async (...call: Parameters<typeof fetch>) => {
    await arrival;
    return server.fetch(...call);
  });
  payment.press();
  await payment.goBack();
  cart().clear();
  cart().addProduct(legging);
  arrive();
  await waitFor(() => expect(payment.address().pathname).toContain('/vender/concluido/'));
  expect(cart().lines).toHaveLength(1);
});

test('a refused sale can be corrected and sent again', async () => {
  server.mishaps = ['refuse'];
  const payment = openPayment();
  await payment.charge();
  expect(toasts).toEqual(['Inválido.']);
  expect(payment.address().pathname).toBe('/vender/pagamento');
  await payment.charge();
  expect(server.booked.size).toBe(1);
  expect(toasts).toHaveLength(1);
});

test('the cart that a power cut brings back is booked once, the same goods of a later sale again', async () => {
  const payment = openPayment();
  const before = localStorage.getItem('tv.cart') ?? '';
  await payment.charge();
  const bringBack = async (cartThen: string) => {
    localStorage.setItem('tv.cart', cartThen);
    await useCartStore.persist.rehydrate();
  };
  await bringBack(before);
  await payment.charge();
  expect(server.booked.size).toBe(1);
  expect(toasts).toEqual(['A venda já estava registrada.']);
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  for (const way of [cash, { ...cash, method: 'pix', methodId: 'pix' } as const]) {
    await bringBack(before);
    await payment.charge(way);
  }
  // The cash is in the drawer, whatever is chosen now.
  expect(useOutboxStore.getState().items).toMatchObject([
    { input: { payments: [{ method: 'cash' }] } },
  ]);
  expect(toasts).toEqual([
    'A venda já estava registrada.',
    'A venda já estava registrada em Dinheiro.',
  ]);
  vi.restoreAllMocks();

  // The disk may just as well have the cart of a moment before, still empty.
  const { state, version } = JSON.parse(before);
  await bringBack(JSON.stringify({ state: { ...state, lines: [] }, version }));
  cart().addProduct(legging);
  await payment.charge();
  expect(server.booked.size).toBe(2);
});

test('a cart that an older version has kept is sold, once', async () => {
  const { state, version } = JSON.parse(localStorage.getItem('tv.cart') ?? '');
  const { id, ...older } = state;
  useCartStore.setState({ id: null });
  localStorage.setItem('tv.cart', JSON.stringify({ state: older, version }));
  await useCartStore.persist.rehydrate();
  server.mishaps = ['crash'];
  const payment = openPayment();
  await payment.charge();
  await useCartStore.persist.rehydrate();
  await payment.charge();
  expect(server.booked.size).toBe(1);
  expect(cart().lines).toEqual([]);
});

test('a coupon that was switched off stops the sale once, and goes', async () => {
  const granted = { valid: true, code: 'DEZ', discountCents: 10_00, freeShipping: false } as const;
  applyCoupon(couponRequest(cart(), 'DEZ'), granted);
  server.coupon = { valid: false, message: 'Este cupom não está ativo.' };
  server.mishaps = ['refuse'];
  const payment = openPayment();
  await payment.charge();
  await waitFor(() => expect(cart().couponCode).toBeNull());
  expect(toasts).toEqual(['Inválido.', 'Cupom DEZ retirado da venda']);
  await payment.charge();
  expect([...server.booked.values()]).toMatchObject([{ items: [{ productId: legging.id }] }]);
  expect(cart().lines).toEqual([]);
});

test('what the server could never accept is told at once, with or without a connection', async () => {
  const scanned = { ...cash, receivedCents: 7_891_234_567_895 };
  const payment = openPayment();
  await payment.charge(scanned);
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValueOnce(false);
  await payment.charge(scanned);
  expect(toasts).toEqual(Array(2).fill('O valor máximo é R$ 10.000.000,00'));
  expect(server.calls).toEqual([]);
  expect(await useOutboxStore.getState().load()).toEqual([]);
  expect(cart().lines).toHaveLength(1);
});

test('a fault of the program is never taken for a lost connection', async () => {
  vi.spyOn(api, 'post').mockImplementationOnce(() => {
    throw new TypeError('AbortSignal.any is not a function');
  });
  await openPayment().charge();
  expect(toasts).toEqual(['Algo deu errado. Tente novamente.']);
  expect(cart().lines).toHaveLength(1);
  expect(await useOutboxStore.getState().load()).toEqual([]);
});

test('a device that cannot keep the sale says so, and the cart stays', async () => {
  deviceDatabase.fill();
  server.mishaps = ['disconnect'];
  const payment = openPayment();
  await payment.charge();
  expect(toasts).toEqual([
    'A venda não foi salva neste aparelho. Conclua quando a conexão voltar.',
  ]);
  expect(payment.address().pathname).toBe('/vender/pagamento');
  expect(cart().lines).toHaveLength(1);
});
