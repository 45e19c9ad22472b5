import type { RefundMode } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { anOrder } from '../../shared/testing.ts';
import { refundCentsOf, refundOptions, refundParts } from './refund.ts';

test.each([
  { sale: 'paid in full', order: {}, back: 1, refundCents: 100_00 },
  {
    sale: 'sold with a discount',
    order: { discountCents: 20_00, totalCents: 180_00, paidCents: 180_00 },
    back: 1,
    refundCents: 90_00,
  },
  { sale: 'half paid, half of it back', order: { paidCents: 100_00 }, back: 1, refundCents: 0 },
  { sale: 'half paid, all of it back', order: { paidCents: 100_00 }, back: 2, refundCents: 100_00 },
  {
    sale: 'of whose money she has had most back',
    order: { refundedCents: 150_00 },
    back: 1,
    refundCents: 50_00,
  },
])('two leggings for R$ 200,00, $sale', ({ order, back, refundCents }) => {
  expect(refundCentsOf(anOrder(order), { item: back })).toBe(refundCents);
});

test.each([
  { paidCents: 0, back: 0, isPromised: true },
  { paidCents: 0, back: 1, isPromised: false },
  { paidCents: 100_00, back: 1, isPromised: false },
  { paidCents: 150_00, back: 1, isPromised: true },
])('$paidCents paid of 20000, $back back: credit promised: $isPromised', (piece) => {
  const order = anOrder({ status: 'shipped', customerId: 'ana', paidCents: piece.paidCents });
  const [credit] = refundOptions(order, { item: piece.back });
  expect(credit?.description).toBe(
    piece.isPromised
      ? 'Fica como crédito para Ana Souza usar na próxima compra.'
      : 'Nada a devolver: o valor é abatido do que falta pagar.',
  );
});

// The customer owes R$ 70,00 on her account, R$ 40,00 of it for this sale.
test.each<{ refund: RefundMode; offAccountCents: number; leftCents: number }>([
  { refund: 'credit', offAccountCents: 70_00, leftCents: 30_00 },
  { refund: 'cash', offAccountCents: 40_00, leftCents: 60_00 },
  { refund: 'none', offAccountCents: 0, leftCents: 100_00 },
])('R$ 100,00 back as $refund', ({ refund, ...parts }) => {
  const order = anOrder({ owedOnAccountCents: 40_00, debtCents: 70_00 });
  expect(refundParts(order, refund, 100_00)).toEqual(parts);
});
