import { creditMethod } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { legging } from '../testing/counter.ts';
import { subtractWaitingSales } from './subtractWaitingSales.ts';

const size = { name: 'M', sku: null, barcode: null, priceCents: null, stock: 1 };
const dress = { ...legging, id: 'dress', stock: 1 };
const shirt = { ...legging, id: 'shirt', variants: [{ ...size, id: 'm' }] };

const waiting = (more: object, productId: string, variantId: string | null = null) => ({
  input: { clientRequestId: 'waiting', items: [{ productId, variantId, quantity: 1 }], ...more },
});

const order = (method: string, methodId = method) => ({
  complete: false,
  payments: [{ method, methodId, amountCents: 1 }],
});

test.each([
  { of: 'a sale', sale: waiting({}, 'dress'), left: [0, 1] },
  { of: 'a size', sale: waiting({}, 'shirt', 'm'), left: [1, 0] },
  { of: 'pieces lent', sale: waiting({ complete: false, conditional: {} }, 'dress'), left: [0, 1] },
  { of: 'an order to prepare', sale: waiting({ complete: false }, 'dress'), left: [1, 1] },
  { of: 'an order with a deposit', sale: waiting(order('cash'), 'dress'), left: [0, 1] },
  {
    of: 'an order on fiado',
    sale: waiting(order('store_credit', 'fiado'), 'dress'),
    left: [1, 1],
  },
  {
    of: 'an order paid with credit',
    sale: waiting(order('store_credit', creditMethod.id), 'dress'),
    left: [0, 1],
  },
])('of $of that waits, the counter offers only the rest', ({ sale, left }) => {
  const [first, second] = subtractWaitingSales([dress, shirt], [sale]);
  expect([first?.stock, second?.variants[0]?.stock]).toEqual(left);
});
