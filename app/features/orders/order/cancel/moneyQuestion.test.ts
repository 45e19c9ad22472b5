import { joined, type Order } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { anOrder, aPayment } from '../../shared/testing.ts';
import { moneyQuestionOf } from './moneyQuestion.ts';

const reversal = { moneyCents: 0, cashCents: 0, siteCents: 0, accountCents: 0 };
const cash = aPayment({ amountCents: 60_00 });
const fiado = aPayment({ method: 'store_credit', amountCents: 40_00 });

test.each<{ sale: string; order: Partial<Order>; asked: string[] }>([
  {
    sale: 'on fiado alone',
    order: {
      payments: [fiado],
      paidCents: 40_00,
      owedOnAccountCents: 40_00,
      reversal: { ...reversal, accountCents: 40_00 },
    },
    asked: [
      'O que fazer com os R$ 40,00 do fiado?',
      'Tirar R$ 40,00 do fiado',
      'Manter a dívida: Os R$ 40,00 continuam no fiado.',
    ],
  },
  {
    sale: 'partly on fiado',
    order: {
      customerId: 'ana',
      payments: [cash, fiado],
      paidCents: 100_00,
      owedOnAccountCents: 40_00,
      reversal: { ...reversal, moneyCents: 60_00, cashCents: 60_00, accountCents: 40_00 },
    },
    asked: [
      'O que fazer com os R$ 60,00 já pagos?',
      'Devolver o dinheiro: Tira R$ 60,00 do caixa e R$ 40,00 do fiado.',
      'Deixar como crédito na loja: R$ 60,00 para pagar o fiado ou a próxima compra. Tira R$ 40,00 do fiado.',
      'A loja fica com o dinheiro: Nada é devolvido. Os R$ 40,00 continuam no fiado.',
    ],
  },
  {
    sale: 'on fiado, which she has paid since',
    order: {
      customerId: 'ana',
      payments: [fiado],
      paidCents: 40_00,
      owedOnAccountCents: 0,
      reversal: { ...reversal, accountCents: 40_00 },
    },
    asked: [
      'O que fazer com os R$ 40,00 já pagos?',
      'Deixar como crédito na loja: Lança R$ 40,00 de crédito na conta da cliente.',
      'A loja fica com o dinheiro: Nada é devolvido.',
    ],
  },
  {
    sale: 'of which all is credit by now',
    order: {
      payments: [cash],
      paidCents: 60_00,
      refundedCents: 60_00,
      reversal: { ...reversal, moneyCents: 60_00, cashCents: 60_00, accountCents: -60_00 },
    },
    asked: [
      'O valor já foi devolvido como crédito',
      'Trocar por dinheiro: Tira R$ 60,00 do caixa. Tira o crédito de R$ 60,00.',
      'Deixar como crédito na loja',
    ],
  },
  { sale: 'of which all went back', order: { refundedCents: 200_00, reversal }, asked: [] },
  { sale: 'that nobody has paid', order: { payments: [], paidCents: 0 }, asked: [] },
])('canceling a sale $sale', ({ order, asked }) => {
  const question = moneyQuestionOf(anOrder(order));
  const options = question?.options.map(({ label, description }) =>
    joined(': ', [label, description]),
  );
  const texts = [question?.title, ...(options ?? [])].filter(Boolean);
  expect(texts.map((text) => text?.replaceAll('\u00a0', ' '))).toEqual(asked);
});
