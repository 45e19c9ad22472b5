import { expect, test } from 'vitest';
import { anOrder, aPayment } from '#features/orders/shared/testing.ts';
import { saleReceiptText } from './saleReceiptText.ts';

test('a receipt has a line only for what there is', () => {
  expect(saleReceiptText(anOrder({ payments: [] }), 'Maré')).toBe(
    [
      '*Maré*',
      'Recibo da venda #0012 · 05/03/2024, 14:05',
      '',
      '• 2x Legging (M / Preta): R$ 200,00',
      '',
      '*Total: R$ 200,00*',
      '',
      'Obrigado pela preferência! 💚',
      'Recibo: https://torvi.example/p/12',
    ].join('\n'),
  );
  const order = anOrder({
    itemsDiscountCents: 10_00,
    couponDiscountCents: 5_00,
    deliveryFeeCents: 12_00,
    changeCents: 4_10,
    payments: [
      aPayment({ amountCents: 150_00 }),
      aPayment({ canceledAt: '2024-03-05T17:06:00Z' }),
      aPayment({ method: 'pix', label: null, amountCents: 50_00 }),
    ],
  });
  expect(saleReceiptText(order, 'Maré').split('\n').slice(5, 10)).toEqual([
    'Descontos: -R$ 15,00',
    'Entrega: R$ 12,00',
    '*Total: R$ 200,00*',
    'Pagamento: Dinheiro R$ 150,00 + Pix R$ 50,00',
    'Troco: R$ 4,10',
  ]);
});
