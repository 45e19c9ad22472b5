import type { Order } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { anOrder, aPayment } from '../../shared/testing.ts';
import { reversalText } from './reversalText.ts';

const nothing = { moneyCents: 0, cashCents: 0, siteCents: 0, accountCents: 0 };
const mixed = [
  aPayment({ amountCents: 105_00 }),
  aPayment({ method: 'store_credit', amountCents: 90_00 }),
];

test.each<{ sale: string; order: Partial<Order>; text: string }>([
  {
    sale: 'partly on account',
    order: { reversal: { ...nothing, moneyCents: 105_00, cashCents: 105_00, accountCents: 90_00 } },
    text: 'Tira R$ 105,00 do caixa e R$ 90,00 do fiado.',
  },
  {
    sale: 'the same, of a server that does not tell',
    order: { payments: mixed },
    text: 'Tira R$ 105,00 do caixa e R$ 90,00 do fiado.',
  },
  {
    sale: 'on account, most of which she has paid since',
    order: { reversal: { ...nothing, accountCents: 90_00 }, owedOnAccountCents: 20_00 },
    text: 'Tira R$ 20,00 do fiado. Lança R$ 70,00 de crédito na conta da cliente.',
  },
  {
    sale: 'partly in cash',
    order: { reversal: { ...nothing, moneyCents: 105_00, cashCents: 40_00 } },
    text: 'Tira R$ 40,00 do caixa e R$ 65,00 das finanças.',
  },
  {
    sale: 'after credit for a piece',
    order: { reversal: { ...nothing, moneyCents: 100_00, accountCents: -50_00 } },
    text: 'Tira R$ 100,00 das finanças. Tira o crédito de R$ 50,00.',
  },
  {
    sale: 'paid on the site',
    order: { reversal: { ...nothing, siteCents: 40_00 } },
    text: 'Os R$ 40,00 pagos pelo site só voltam para a cliente quando você reembolsar a cobrança.',
  },
  {
    sale: 'of which all went back before',
    order: { reversal: nothing },
    text: 'Tudo já foi devolvido.',
  },
])('what canceling does to a sale $sale', ({ order, text }) => {
  expect(reversalText(anOrder(order)).replaceAll('\u00a0', ' ')).toBe(text);
});
