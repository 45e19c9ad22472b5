// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, render, renderHook, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { connectToastOutlet } from '@torvi/ui';
import type { ReactNode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createQueryClient } from '#core/query/queryClient.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { useCartTotals } from '../cart/useCartTotals.ts';
import { ChargeButton } from '../sell/cartPanel/ChargeButton.tsx';
import { legging } from '../testing/counter.ts';
import { CouponSheet } from './CouponSheet.tsx';
import { applyCoupon, couponRequest } from './coupon.ts';
import { SaleDiscountSheet } from './SaleDiscountSheet.tsx';
import { useRevalidateCoupon } from './useRevalidateCoupon.ts';

/**
 * Hoisted, because vitest moves the vi.mock calls above the imports, and their factories need this
 * object. The member has no limit of their own, so the limit of the company applies, which limitTo
 * changes.
 */
const signedIn = vi.hoisted(() => ({
  membership: { role: 'seller', maxDiscountPercent: null },
  company: { settings: { sales: { maxDiscountPercent: 20 } } },
}));
vi.mock('#core/session/AuthProvider.tsx', () => ({ useMe: () => signedIn }));
vi.mock('#core/session/usePermission.ts', () => ({ usePermission: () => true }));

/**
 * Stands in for the network. It records each call, which asked reads, and replies with what a test
 * has queued.
 */
const fetch = vi.fn<(address: string, init: RequestInit) => Promise<Response>>();
let toasts: string[];
const closed = vi.fn();
const cart = () => useCartStore.getState();

// The cart store lives as long as the module, so without clearing it, lines and coupons of one
// test would leak into the next.
beforeEach(() => {
  toasts = [];
  connectToastOutlet({ show: ({ title }) => toasts.push(title), dismiss: () => {} });
  vi.stubGlobal('fetch', fetch);
  cart().clear();
  limitTo(20);
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
  // Forgets the recorded calls, so that the number of requests and the calls of closed start from
  // zero in each test.
  vi.clearAllMocks();
});

/**
 * Changes the object that the mocked useMe returns. Nothing rerenders because of it, so call it
 * before rendering.
 */
const limitTo = (percent: number) => {
  signedIn.company.settings.sales.maxDiscountPercent = percent;
};
const button = (name: string | RegExp) => screen.getByRole<HTMLButtonElement>('button', { name });
const field = (name: string) => screen.getByRole<HTMLInputElement>('textbox', { name });

/**
 * Clears first, because the field may already hold the coupon of the cart, and typing would add to
 * it.
 */
async function retype(name: string, text: string) {
  await userEvent.clear(field(name));
  await userEvent.type(field(name), text);
}

// 10% of R$ 50,00 is R$ 5,00, so each kind is tried exactly at the limit and just above it. The
// money field reads digits as cents: "501" is R$ 5,01, one cent too much.
test.each([
  { kind: 'Valor (R$)', typed: '500', applies: '− R$ 5,00' },
  { kind: 'Valor (R$)', typed: '501', applies: undefined },
  { kind: 'Porcentagem (%)', typed: '10', applies: '− R$ 5,00' },
  { kind: 'Porcentagem (%)', typed: '10,01', applies: undefined },
])('$typed as $kind off R$ 50,00, with a limit of 10%', async ({ kind, typed, applies }) => {
  limitTo(10);
  render(<SaleDiscountSheet open onOpenChange={closed} subtotalCents={50_00} />);
  await userEvent.click(screen.getByRole('radio', { name: kind }));
  await userEvent.type(
    field(/R/.test(kind) ? 'Desconto em reais' : 'Desconto em porcentagem'),
    typed,
  );
  expect(button(/^Aplicar/).matches('[aria-disabled=true]')).toBe(applies === undefined);
  const refusal = () => screen.queryByText('Acima do seu limite de 10%. Peça para um gerente.');
  expect(refusal()).toBeNull();
  // Leaving the field brings up the refusal. While the user is still typing, the button is
  // disabled but no text complains yet.
  await userEvent.tab();
  expect(refusal() === null).toBe(applies !== undefined);
  if (applies) expect(button(/^Aplicar/).textContent).toBe(`Aplicar ${applies}`);
});

// The 10 of "10%" must not turn into 10 cents when the kind changes. The reason isn't tied to the
// kind, so it stays until the discount is removed.
test('a sale discount of another kind starts from nothing', async () => {
  cart().setDiscount({ type: 'percent', value: 10 }, 'Cliente fiel');
  render(<SaleDiscountSheet open onOpenChange={closed} subtotalCents={50_00} />);
  expect(field('Desconto em porcentagem').value).toBe('10');
  await userEvent.click(screen.getByRole('radio', { name: 'Valor (R$)' }));
  expect(button(/^Aplicar/).matches('[aria-disabled=true]')).toBe(true);

  await userEvent.type(field('Desconto em reais'), '250');
  await userEvent.click(button(/^Aplicar/));
  expect(cart()).toMatchObject({
    discount: { type: 'fixed', value: 2_50 },
    discountReason: 'Cliente fiel',
  });
  await userEvent.click(button('Remover desconto'));
  expect(cart()).toMatchObject({ discount: null, discountReason: null });
});

/** `asked` returns the requests sent so far, and `answer` sets the next response. */
const asked = () => fetch.mock.calls.map(([, init]) => JSON.parse(String(init.body)));
/**
 * Serves one request only. Queue an answer before the action that sends the request, in the order
 * of the requests.
 */
const answer = (reply: object) => fetch.mockImplementationOnce(async () => Response.json(reply));

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={createQueryClient()}>{children}</QueryClientProvider>
);

async function enterCoupon(code: string) {
  await retype('Código do cupom', code);
  await userEvent.click(button('Aplicar cupom'));
}

test('a coupon that is refused says why, and the one before stays', async () => {
  cart().addProduct(legging);
  cart().setCoupon('VOLTA', 5_00);
  render(<CouponSheet open onOpenChange={closed} />, { wrapper });
  expect(field('Código do cupom').value).toBe('VOLTA');
  await retype('Código do cupom', 'ab');
  expect(button('Aplicar cupom').matches('[aria-disabled=true]')).toBe(true);

  answer({ valid: false, message: 'Este cupom expirou.' });
  await enterCoupon('natal');
  expect(await screen.findByText('Este cupom expirou.')).toBeTruthy();
  // The code was typed in lower case and is sent in capitals.
  expect(asked()).toMatchObject([{ code: 'NATAL', items: [{ productId: legging.id }] }]);
  expect(cart()).toMatchObject({ couponCode: 'VOLTA', couponDiscountCents: 5_00 });

  // A request that fails gives no verdict: the old refusal disappears, and the sheet stays open
  // for another try.
  fetch.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await enterCoupon('natal');
  await waitFor(() => expect(screen.queryByText('Este cupom expirou.')).toBeNull());
  expect(closed).not.toHaveBeenCalled();

  // This coupon takes nothing off the price, so the toast has to name the free shipping instead of
  // an amount.
  answer({ valid: true, code: 'FRETE', discountCents: 0, freeShipping: true });
  await enterCoupon('frete');
  await waitFor(() => expect(closed).toHaveBeenCalledWith(false));
  expect(toasts).toEqual(['Cupom FRETE aplicado: frete grátis']);
  expect(cart()).toMatchObject({ couponCode: 'FRETE', couponFreeShipping: true });
});

test('a coupon whose sheet was closed stays out of the cart', async () => {
  cart().addProduct(legging);
  let reply = (_: Response) => {};
  // Keeps the request open until reply is called, so that the sheet can close before the answer
  // arrives.
  fetch.mockReturnValueOnce(new Promise((resolve) => (reply = resolve)));
  const { rerender } = render(<CouponSheet open onOpenChange={closed} />, { wrapper });
  await enterCoupon('tarde');
  rerender(<CouponSheet open={false} onOpenChange={closed} />);
  reply(Response.json({ valid: true, code: 'TARDE', discountCents: 1, freeShipping: false }));
  // Gives the late answer time to be processed. Waiting for null with waitFor would pass at once
  // and prove nothing.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(cart().couponCode).toBeNull();
});

test('the payment screen pays the coupon that the cart deserves now', async () => {
  const tenPercentOf = (cents: number) => ({
    valid: true,
    code: 'DEZ',
    discountCents: cents / 10,
    freeShipping: false,
  });
  // Mounts the hook as a newly opened screen would, and waits until it no longer reports a check.
  // Unmounting makes the next call start afresh.
  const openPayment = async () => {
    const screenOfPayment = renderHook(useRevalidateCoupon, { wrapper });
    await waitFor(() => expect(screenOfPayment.result.current).toBe(false));
    screenOfPayment.unmount();
  };

  cart().addProduct(legging);
  answer(tenPercentOf(100_00));
  render(<CouponSheet open onOpenChange={closed} />, { wrapper });
  await enterCoupon('dez');
  await waitFor(() => expect(cart().couponDiscountCents).toBe(10_00));
  await openPayment();
  // applyCoupon saved the request that was just judged, and the cart is still the same. No check
  // is pending, so the only request is that of the sheet.
  expect(asked()).toHaveLength(1);

  // Makes three leggings, R$ 300,00. The check fails, so the coupon keeps its old R$ 10,00 and
  // stays pending, which is why the next opening asks again.
  cart().addProduct(legging, null, 2);
  fetch.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await openPayment();
  expect(cart().couponDiscountCents).toBe(10_00);

  answer(tenPercentOf(300_00));
  await openPayment();
  expect(cart().couponDiscountCents).toBe(30_00);

  // The delivery fee is part of the coupon request, so changing it alone calls for another check.
  cart().setDelivery('delivery', 8_00);
  answer({ valid: false, message: 'O pedido não atingiu o valor mínimo para este cupom.' });
  await openPayment();
  expect(cart()).toMatchObject({ couponCode: null, couponDiscountCents: 0 });
  expect(toasts.at(-1)).toBe('Cupom DEZ retirado da venda');
  // One request from the sheet, then the failed one, the one for R$ 300,00 and the refused one.
  // The first opening sent none.
  expect(asked()).toHaveLength(4);
});

function Counter() {
  return <ChargeButton totalCents={useCartTotals().totalCents} onCheckout={() => {}} />;
}

test('the counter charges what the coupon is worth to the cart as it stands, asked once for many taps', async () => {
  cart().addProduct(legging);
  // One legging at R$ 100,00 and this item make R$ 110,00. Less the coupon of R$ 20,00, that is R$
  // 90,00.
  cart().addCustom('Meia', 10_00);
  const request = couponRequest(cart(), 'VINTE');
  applyCoupon(request, { valid: true, code: 'VINTE', discountCents: 20_00, freeShipping: false });
  render(<Counter />, { wrapper });
  expect(button(/^Cobrar/).textContent).toBe('CobrarR$ 90,00');

  answer({ valid: true, code: 'VINTE', discountCents: 25_00, freeShipping: false });
  // Each tap changes the pending question. The checks started by earlier taps notice this after
  // their pause and give up before sending, so only the last one asks. Four leggings and the
  // custom item make R$ 410,00, less R$ 25,00: R$ 385,00.
  for (let taps = 0; taps < 3; taps++) act(() => void cart().addProduct(legging));
  expect(button(/^Cobrar/).querySelector('[aria-busy="true"]')).not.toBeNull();
  await waitFor(() => expect(button(/^Cobrar/).textContent).toBe('CobrarR$ 385,00'));
  expect(button(/^Cobrar/).querySelector('[aria-busy="true"]')).toBeNull();
  expect(asked()).toHaveLength(1);

  answer({ valid: false, message: 'O pedido não atingiu o valor mínimo para este cupom.' });
  // Removes the leggings and leaves the item of R$ 10,00. The coupon is refused for that cart, so
  // the full R$ 10,00 is charged.
  act(() => cart().remove(cart().lines[0]?.key ?? ''));
  await waitFor(() => expect(button(/^Cobrar/).textContent).toBe('CobrarR$ 10,00'));
  expect(toasts).toEqual(['Cupom VINTE retirado da venda']);
});
