import { expect, test } from 'vitest';
import { readSettings } from './readSettings.ts';

test('a value that no longer fits costs only itself', () => {
  const cash = { id: 'cash', type: 'cash', label: 'Dinheiro', feePercent: 250, maxInstallments: 3 };
  const { pricing, payment, receipt } = readSettings({
    pricing: { taxPercent: 8, targetMarginPercent: 95 },
    payment: {
      methods: [{ ...cash, type: 'shells' }, cash, { id: 'pix', label: 'Pix' }],
      pix: { enabled: true, keyType: 'pigeon', key: 'pix@loja.example' },
    },
  });
  expect(pricing).toMatchObject({ taxPercent: 8, targetMarginPercent: 40 });
  expect(payment.methods).toMatchObject([{ id: 'cash', feePercent: 0, maxInstallments: 3 }]);
  expect(payment.pix).toMatchObject({ enabled: true, keyType: 'random', key: 'pix@loja.example' });
  expect(receipt.copies).toBe(1);
});
