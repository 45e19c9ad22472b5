import { expect, test } from 'vitest';
import { anOrder, aStore } from '#features/orders/shared/testing.ts';
import { saleReceiptText } from './saleReceiptText.ts';

test('a receipt tells the time by the clock of the store', () => {
  expect(saleReceiptText(anOrder(), aStore)).toBe(
    [
      '*Maré*',
      'Recibo da venda #0012 · 05/03/2024, 13:05',
      '',
      '• 2x Legging (M / Preta): R$ 200,00',
      '',
      '*Total: R$ 200,00*',
      'Pagamento: Dinheiro R$ 200,00',
      '',
      'Obrigado pela preferência! 💚',
      'Recibo: https://torvi.example/p/12',
    ].join('\n'),
  );
});
