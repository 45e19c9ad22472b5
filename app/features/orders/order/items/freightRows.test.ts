import type { Order } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { anOrder, aQuote } from '../../shared/testing.ts';
import { freightRows } from './freightRows.ts';

const quote = aQuote();
const sent = { deliveryType: 'shipping', deliveryFeeCents: 10_00 } as const;

test.each<{ freight: string; order: Partial<Order>; rows: string[] }>([
  {
    freight: 'one that rule and coupon made cheaper',
    order: { ...sent, shippingQuote: quote, couponCode: 'FRETE' },
    rows: [
      'Frete SEDEX 3500',
      'Desconto no frete −500',
      'Cupom de frete grátis FRETE −2000',
      'Frete cobrado 1000',
    ],
  },
  {
    freight: 'the same, once the shop has agreed on less',
    order: { ...sent, deliveryFeeCents: 0, shippingQuote: quote },
    rows: ['Frete SEDEX Grátis'],
  },
  {
    freight: 'one without a discount',
    order: { ...sent, shippingQuote: { ...quote, originalPriceCents: 10_00 } },
    rows: ['Frete SEDEX 1000'],
  },
  {
    freight: 'one still to be agreed on',
    order: {
      deliveryType: 'delivery',
      shippingQuote: { ...quote, optionId: 'local', originalPriceCents: null, toAgree: true },
    },
    rows: ['Entrega (motoboy) A combinar'],
  },
  { freight: 'none', order: { deliveryType: 'pickup' }, rows: [] },
])('$freight', ({ order, rows }) => {
  const shown = freightRows(anOrder(order)).map(
    ({ label, value, kind }) => `${label} ${kind === 'minus' ? '−' : ''}${value}`,
  );
  expect(shown).toEqual(rows);
});
