// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, render, waitFor } from '@testing-library/react';
import { readSettings, serverSupportHeader } from '@torvi/contracts';
import { connectToastOutlet } from '@torvi/ui';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { api } from '#core/api/client.ts';
import { noteSupportedHeaders } from '#core/api/headers.ts';
import { confirmLeavingFor } from '#core/navigation/appHistory.ts';
import { paths } from '#core/navigation/paths.ts';
import { createQueryClient } from '#core/query/queryClient.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { SuccessPage } from '../done/SuccessPage.tsx';
import { syncOutbox } from '../outbox/syncOutbox.ts';
import { useOutboxStore } from '../outbox/useOutboxStore.ts';
import { applyCoupon, couponRequest } from '../saleSheets/coupon.ts';
import { useRevalidateCoupon } from '../saleSheets/useRevalidateCoupon.ts';
import {
  cash,
  FakeServer,
  legging,
  openPageOf,
  type SimulatedFailure,
  storeId,
  userId,
  wholeSale,
} from '../testing/counter.ts';
import { deviceDatabase } from '../testing/fakeDeviceDatabase.ts';
import { useCheckout } from './useCheckout.ts';

vi.mock('idb-keyval', () => import('../testing/fakeDeviceDatabase.ts'));
const settings = readSettings();
vi.mock('#core/session/AuthProvider.tsx', () => ({
  useMe: () => ({ company: { id: storeId, settings }, user: { id: userId } }),
}));

let server: FakeServer;
let toasts: string[];

beforeEach(async () => {
  await deviceDatabase.reset();
  server = new FakeServer();
  toasts = [];
  vi.stubGlobal('fetch', server.fetch);
  vi.stubGlobal('matchMedia', () => ({
    matches: true,
    addEventListener() {},
    removeEventListener() {},
  }));
  connectToastOutlet({ show: ({ title }) => toasts.push(title), dismiss: () => {} });
  cart().clear();
  cart().addProduct(legging);
});
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const cart = () => useCartStore.getState();

/** Payment screen reduced to the checkout and the coupon check. */
function Payment() {
  checkout = useCheckout();
  useRevalidateCoupon();
  return null;
}
let checkout: ReturnType<typeof useCheckout> | undefined;

function openPayment() {
  const client = createQueryClient();
  openPageOf();
  const router = createMemoryRouter(
    [
      { path: '/vender/pagamento', element: <Payment /> },
      { path: '/vender/concluido/offline', element: <SuccessPage /> },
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
  // The back button skips the payment screen.
  await payment.goBack();
  expect(payment.address().pathname).toBe('/vender');
});

test('the way back to the selling screen is blocked as soon as the button is pressed', async () => {
  const payment = openPayment();
  expect(await confirmLeavingFor(paths.sell)).toBe(true);
  const isAnswered = payment.charge();
  expect(await confirmLeavingFor(paths.sell)).toBe(false);
  await isAnswered;
  expect(await confirmLeavingFor(paths.sell)).toBe(true);
});

test.each<{ mishap: SimulatedFailure }>([
  { mishap: 'lose' },
  { mishap: 'disconnect' },
  { mishap: 'portal' },
  { mishap: 'gate' },
  { mishap: 'proxy' },
  { mishap: 'gateway' },
  { mishap: 'blocked' },
  { mishap: 'crash' },
])('after "$mishap" the sale waits on the device, and is booked once', async ({ mishap }) => {
  server.mishaps = [mishap];
  const payment = openPayment();
  await payment.charge();
  expect(payment.address()).toMatchObject({
    pathname: '/vender/concluido/offline',
    state: { receipt: { totalCents: 100_00, changeCents: 20_00, itemsCount: 1 } },
  });
  // The confirmation page says that the sale was saved, so there is no toast.
  expect(toasts).toEqual([]);
  expect(cart().lines).toEqual([]);

  // The sale is sent only after the confirmation page has been shown.
  await waitFor(async () => {
    await syncOutbox();
    expect(server.booked.size).toBe(1);
  });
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
        madeById: userId,
        sellerId: userId,
        createdOfflineAt: expect.any(String),
        items: [{ productId: legging.id, unitPriceCents: 100_00 }],
      },
    },
  ]);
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

test('what the device cannot keep is sent until it is answered, and booked once', async () => {
  deviceDatabase.fill();
  noteSupportedHeaders(new Headers({ [serverSupportHeader]: 'x-press' }));
  server.mishaps = ['disconnect', 'lose'];
  const payment = openPayment();
  await payment.charge();
  const [id] = server.booked.keys();
  expect(payment.address().pathname).toBe(`/vender/concluido/${id}`);
  expect(cart().lines).toEqual([]);
});

test('a cart that another tab has charged is confirmed as that one did, and only the rest is sold', async () => {
  const payment = openPayment();
  const before = localStorage.getItem('tv.cart') ?? '';
  await payment.charge();
  const bringBack = async () => {
    cleanup();
    localStorage.setItem('tv.cart', before);
    await useCartStore.persist.rehydrate();
    return openPayment();
  };
  const same = await bringBack();
  await same.charge();
  expect(same.address().state).toMatchObject({ receipt: { totalCents: 100_00 } });
  expect(cart().lines).toEqual([]);

  const more = await bringBack();
  cart().addCustom('Canga', 30_00);
  await more.charge();
  expect(toasts).toEqual(['Outra aba já cobrou R$ 100,00 desta venda. Falta cobrar só o resto.']);
  expect(cart().lines).toMatchObject([{ name: 'Canga' }]);
  await more.charge();
  expect(server.booked.size).toBe(2);
});

test('a refused sale is not sent later, though the database wrote it down only then', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const wakeUp = deviceDatabase.sleep();
  server.mishaps = ['refuse'];
  openPayment().press();
  await act(() => vi.advanceTimersByTimeAsync(7_000));
  expect(toasts).toEqual(['Inválido.']);
  expect(cart().lines).toHaveLength(1);
  vi.useRealTimers();
  wakeUp();
  expect(await useOutboxStore.getState().load()).toEqual([]);
});

test('a sale that the device writes down late waits there, and for no answer any more', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  noteSupportedHeaders(new Headers({ [serverSupportHeader]: 'x-press' }));
  const wakeUp = deviceDatabase.sleep();
  server.mishaps = Array(9).fill('disconnect');
  const payment = openPayment();
  payment.press();
  await act(() => vi.advanceTimersByTimeAsync(6_000));
  expect(payment.address().pathname).toBe('/vender/pagamento');
  vi.useRealTimers();
  wakeUp();
  await waitFor(() => expect(payment.address().pathname).toBe('/vender/concluido/offline'));
  expect(cart().lines).toEqual([]);
});
