// @vitest-environment happy-dom
import type { PosProduct } from '@torvi/contracts';
import { beforeEach, expect, test } from 'vitest';
import { refreshedLines } from './lines.ts';
import { destinationOf } from './sale.ts';
import { useCartStore } from './useCartStore.ts';

const legging: PosProduct = {
  id: 'legging',
  name: 'Legging',
  code: null,
  barcode: null,
  priceCents: 100_00,
  promoPriceCents: 80_00,
  unit: 'un',
  categoryId: null,
  isFeatured: false,
  manageStock: true,
  stock: 9,
  thumbUrl: null,
  variants: [
    { id: 'p', name: 'P', sku: null, barcode: null, priceCents: null, stock: 2 },
    { id: 'gg', name: 'GG', sku: null, barcode: null, priceCents: 0, stock: 1 },
  ],
};
const coffee: PosProduct = {
  ...legging,
  id: 'coffee',
  unit: 'kg',
  manageStock: false,
  variants: [],
};
const ana = { id: 'ana', name: 'Ana', phone: null, balanceCents: 0 };

const cart = () => useCartStore.getState();
const finish = ({ lines } = cart()) =>
  cart().finishSale({ clientRequestId: cart().id ?? '', lines });
const keys = () => cart().lines.map(({ key }) => key);
const kept = () => JSON.parse(localStorage.getItem('tv.cart') ?? '');
/** Simulates another tab that saves the cart. */
function keep(saved: object) {
  localStorage.setItem('tv.cart', JSON.stringify(saved));
  window.dispatchEvent(new StorageEvent('storage', { key: 'tv.cart' }));
}
const quantities = () => cart().lines.map(({ quantity }) => quantity);

beforeEach(() => {
  localStorage.clear();
  cart().bindCompany('store', 'grid');
  cart().clear();
});

test.each([
  { what: 'a promotion', id: null, list: 100_00, charged: 80_00, stock: 9 },
  { what: 'a plain variant', id: 'p', list: 100_00, charged: 80_00, stock: 2 },
  { what: 'a variant that is free', id: 'gg', list: 0, charged: 0, stock: 1 },
])('$what has its own price and stock', ({ id, list, charged, stock }) => {
  expect(cart().addProduct(legging, id)).toMatchObject({
    listPriceCents: list,
    defaultPriceCents: charged,
    unitPriceCents: charged,
    stock,
  });
});

test('the same product joins its line, which keeps a price that was changed by hand', () => {
  const { key } = cart().addProduct(legging, 'p');
  cart().setUnitPrice(key, 50_00);
  cart().addProduct(legging, 'gg');
  expect(cart().addProduct(legging, 'p', 2)).toMatchObject({ quantity: 3, unitPriceCents: 50_00 });
  expect(keys()).toEqual(['legging:p', 'legging:gg']);
});

test('the quick quantity is for the next article only, also where that is typed in', () => {
  cart().setQuickQuantity('0,35');
  cart().addProduct(coffee);
  cart().addProduct(coffee, null, 0.1);
  cart().setQuickQuantity('12');
  cart().addCustom('Cerveja', 5_00, 12);
  cart().addProduct(legging);
  expect(quantities()).toEqual([0.45, 12, 1]);
  expect(cart().quickQuantity).toBe('1');
});

test('an unknown code is told until its article is in the sale, or the sale is over', () => {
  const unknown = () => cart().unknownCodes;
  for (const code of ['0038000138416', '789', '789']) cart().noteUnknownCode(code);
  cart().remove(cart().addProduct(legging).key);
  expect(unknown()).toEqual(['0038000138416', '789']);
  // The product with the first code has been registered in the meantime.
  cart().addProduct({ ...coffee, barcode: '38000138416' });
  expect(unknown()).toEqual(['789']);
  cart().addCustom('Cerveja', 5_00);
  expect(unknown()).toEqual([]);
  cart().noteUnknownCode('789');
  finish();
  expect(unknown()).toEqual([]);
});

test('what rounds to nothing never becomes a line of nothing', () => {
  cart().setQuickQuantity('0,0004');
  const { key } = cart().addProduct(coffee);
  expect(quantities()).toEqual([1]);
  cart().setQuantity(key, 0.0004);
  expect(keys()).toEqual([]);
});

test('taking out the last line ends the sale, and undoing that brings everything back', () => {
  const line = cart().addProduct(legging);
  cart().setCustomer(ana);
  cart().setDiscount({ type: 'percent', value: 10 }, 'Cliente antiga');
  cart().setCoupon('VOLTA', 5_00);
  cart().setSeller('bia');
  const before = cart();

  cart().remove(line.key);
  const emptied = { lines: [], customer: ana, sellerId: null, discount: null, couponCode: null };
  expect(cart()).toMatchObject(emptied);
  cart().restoreLine(line, 0, before);
  cart().restoreLine(line, 0, before);
  expect(cart()).toMatchObject({ ...before, lines: [line] });
});

test('a line that comes back belongs to the sale it was taken from, until that one is over', () => {
  const [first, second] = [cart().addProduct(legging, 'p'), cart().addProduct(legging, 'gg')];
  cart().setCustomer(ana);
  const before = cart();
  for (const { key } of [first, second]) cart().remove(key);
  cart().restoreLine(first, 0, before);
  expect(cart().id).toBe(before.id);

  finish();
  cart().restoreLine(second, 0, before);
  expect(cart()).toMatchObject({ lines: [second], customer: null });
  expect(cart().id).not.toBe(before.id);
});

test('a removed line returns to its place, and leaves alone what was set since', () => {
  const [first, second] = [cart().addProduct(legging, 'p'), cart().addProduct(legging, 'gg')];
  const before = cart();
  cart().remove(first.key);
  cart().setNotes('Embrulhar');
  cart().restoreLine(first, 0, before);
  expect(cart()).toMatchObject({ lines: [first, second], notes: 'Embrulhar' });
});

test('a sale that is over leaves what was added meanwhile', () => {
  cart().addProduct(legging, 'p');
  cart().setCustomer(ana);
  const sold = cart();
  cart().addProduct(legging, 'p', 2);
  cart().addProduct(coffee);
  finish(sold);
  expect(cart().customer).toBeNull();
  expect(cart().lines.map(({ key, quantity }) => [key, quantity])).toEqual([
    ['legging:p', 2],
    ['coffee:', 1],
  ]);
});

test('each store keeps its own open sale, and nothing of it shows in another', () => {
  const payment = { method: 'pix', methodId: 'pix', label: 'Pix', amountCents: 50_00 } as const;
  cart().addProduct(legging);
  cart().setCustomer(ana);
  cart().setView('list');
  useCartStore.setState({ payments: [payment] });
  const { id } = cart();

  cart().bindCompany('other', 'grid');
  const empty = { lines: [], customer: null, payments: [] };
  expect(cart()).toMatchObject({ companyId: 'other', ...empty, view: 'list' });
  cart().addProduct(coffee);
  cart().bindCompany('store', 'grid');
  expect(cart()).toMatchObject({ id, lines: [{}], customer: ana, payments: [payment] });
  expect(keys()).toEqual(['legging:']);

  // Finishing the sale in one store empties only that store's cart.
  finish();
  cart().bindCompany('other', 'grid');
  expect(keys()).toEqual(['coffee:']);
  cart().bindCompany('store', 'grid');
  expect(cart()).toMatchObject(empty);
});

test('tabs of two stores leave the sale of the other alone', () => {
  cart().addProduct(legging);
  // Another tab, in which the user works in the other store, saves its cart.
  const written = { ...kept().state, companyId: 'other', lines: [{ key: 'coffee:' }] };
  const elsewhere = { store: kept().state };
  keep({ version: 2, state: { ...written, elsewhere } });
  expect(cart().companyId).toBe('store');
  expect(keys()).toEqual(['legging:']);

  cart().addProduct(coffee);
  expect(kept().state.elsewhere).toMatchObject({ other: { lines: [{ key: 'coffee:' }] } });
  // Older versions of the app save the cart of one store only, without `elsewhere`.
  keep({ version: 2, state: written });
  expect(keys()).toEqual(['legging:', 'coffee:']);
});

test('the cart follows what another tab did to it', () => {
  cart().addProduct(legging);
  const saved = kept();
  expect(saved).toMatchObject({ version: 2, state: { companyId: 'store', lines: [{}] } });

  saved.state.lines = [];
  keep(saved);
  expect(keys()).toEqual([]);
});

test('a cart that an older version has kept stays, with what a new sale has for the rest', () => {
  cart().addProduct(legging);
  cart().setCustomer({ id: 'ana', name: 'Ana', phone: null, balanceCents: 0 });
  const { companyId, lines, customer } = cart();
  cart().clear();
  const withCosts = lines.map((line) => ({ costCents: 40_00, ...line }));
  const elsewhere = { other: { lines: withCosts } };
  keep({ version: 1, state: { companyId, lines: withCosts, customer, elsewhere } });
  expect(cart()).toMatchObject({ companyId, lines, customer, payments: [] });
  // The next user of this device may not be allowed to see costs.
  expect(kept().state).toEqual({ companyId, lines, customer, elsewhere: { other: { lines } } });
});

test('at the payment the lines have the prices of today, unless they were changed by hand', () => {
  const { key } = cart().addProduct(legging, 'p', 2);
  cart().setUnitPrice(key, 50_00);
  cart().addProduct(coffee);
  cart().addCustom('Bainha', 15_00);
  const today = [legging, coffee].map((each) => ({ ...each, promoPriceCents: 90_00, stock: 1 }));
  expect(refreshedLines(cart().lines, today)).toMatchObject([
    { quantity: 2, unitPriceCents: 50_00, defaultPriceCents: 90_00 },
    { unitPriceCents: 90_00 },
    { unitPriceCents: 15_00 },
  ]);
});

test('goods go home with the customer of the sale, unless another address was written down', () => {
  const home = (street: string) => ({
    ...{ zipCode: null, number: '10', complement: null, district: null, city: null, state: null },
    ...{ street, reference: null, zoneId: null },
  });
  const streets = () => destinationOf(cart())?.street;
  cart().setCustomer({ ...ana, address: home('Rua das Flores') });
  expect(streets()).toBe('Rua das Flores');
  // The delivery sheet is prefilled with the customer's own address.
  cart().setDelivery('delivery', 8_00, { ...home('Rua das Flores'), zoneId: 'centro' });
  cart().setCustomer({ ...ana, id: 'bia', address: home('Rua do Sol') });
  expect(streets()).toBe('Rua do Sol');
  cart().setDelivery('delivery', 8_00, home('Praça da Sé'));
  cart().setCustomer({ ...ana, address: home('Rua das Flores') });
  expect(streets()).toBe('Praça da Sé');
});
