import type { Order } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { aCharge, anOrder, aQuote } from '../../shared/testing.ts';
import { paymentDeadlineText } from './paymentDeadlineText.ts';

const now = Date.parse('2024-03-05T15:00:00Z');
const boleto = aCharge({ method: 'boleto', expiresAt: '2024-03-07T15:00:00Z' });

test.each<{ order: string; change: Partial<Order>; ends: string }>([
  { order: 'an unpaid one', change: {}, ends: 'cancelado sozinho em instantes e o estoque volta.' },
  { order: 'a partly paid one', change: { paidCents: 10_00 }, ends: 'receba o resto ou cancele.' },
  { order: 'one with a boleto', change: { charges: [boleto] }, ends: 'que vence em 07/03/2024.' },
  {
    order: 'one whose boleto may have been paid on its last day',
    change: { charges: [{ ...boleto, expiresAt: '2024-03-05T03:00:00Z' }] },
    ends: 'O pedido espera até 13/03/2024.',
  },
  {
    order: 'one that has none',
    change: { paymentExpiresAt: null },
    ends: 'pelo site, sem prazo. Quando o pagamento cair, o pedido se confirma sozinho.',
  },
  {
    order: 'one whose freight is to be agreed',
    change: { shippingQuote: aQuote({ toAgree: true }) },
    ends: 'O prazo só começa quando você informar o frete.',
  },
  {
    order: 'one with a Pix code',
    change: { charges: [{ ...boleto, method: 'pix' }] },
    ends: 'cancelado sozinho em instantes e o estoque volta.',
  },
])('after the deadline of $order', ({ change, ends }) => {
  const expired = {
    status: 'open',
    paidCents: 0,
    paymentExpiresAt: '2024-03-05T14:59:00Z',
  } as const;
  const order = anOrder({ ...expired, ...change });
  expect(paymentDeadlineText(order, now, 'America/Sao_Paulo')).toContain(ends);
});
