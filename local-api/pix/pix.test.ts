import type { Order, PixCode, ReceiptData } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { orders } from '../orders/orders.ts';
import { testShop } from '../testing/testShop.ts';

const shop = testShop();

test('codes and receipts ask for what is due, once the store has a key', async () => {
  const call = await shop.signedIn();
  await call('PATCH /company/settings/payment', { pix: { enabled: false, key: '' } });
  const items = [{ name: 'Ajuste', quantity: 1, unitPriceCents: 80_00 }];
  const payments = [{ method: 'cash', amountCents: 30_00 }];
  const sent = { complete: false, items, payments };
  const { id, number } = (await call<Order>('POST /orders', sent)).body;
  const receipt = async () => (await call<ReceiptData>(`GET /orders/${id}/receipt`)).body;
  expect(await receipt()).not.toHaveProperty('pix');
  expect((await call('GET /pix/qr?amountCents=100')).body.error.message).toMatch(/chave pix/i);

  const pix = { enabled: true, keyType: 'email', key: 'Pix@Loja.example' };
  await call('PATCH /company/settings/payment', { pix });
  const { payload, amountCents } = (await call<PixCode>('GET /pix/qr?amountCents=1250')).body;
  expect(amountCents).toBe(12_50);
  expect(payload).toContain('pix@loja.example');
  expect(payload).toContain('540512.505802BR5916Compasso Fitness6009Sao Paulo');
  expect((await receipt()).pix?.payload).toContain('540550.00');
  expect((await receipt()).pix?.payload).toContain(`PEDIDO${number}`);
  expect((await receipt()).store.address).toBe(
    'Avenida Paulista, 1000, Loja 12, Bela Vista, São Paulo/SP, CEP 01310-100',
  );
  expect((await call('GET /pix/qr?amountCents=0')).status).toBe(422);
});

const boleto = { method: 'boleto', expiresAt: null } as const;

test.each([
  { order: 'an open order', status: 'open', pendingCharge: null, hasCode: false },
  { order: 'an order with a boleto', status: 'confirmed', pendingCharge: boleto, hasCode: false },
  { order: 'a confirmed order', status: 'confirmed', pendingCharge: null, hasCode: true },
] as const)(
  "a receipt has no code for the store's own key while the site awaits the payment: $order",
  async ({ status, pendingCharge, hasCode }) => {
    const call = await shop.signedIn();
    const items = [{ name: 'Ajuste', quantity: 1, unitPriceCents: 80_00 }];
    const { id } = (await call<Order>('POST /orders', { complete: false, items })).body;
    orders.change(shop.api.db, id, { payOnline: true, status, pendingCharge });
    const receipt = (await call<ReceiptData>(`GET /orders/${id}/receipt`)).body;
    expect(receipt.order.dueCents).toBe(80_00);
    expect('pix' in receipt).toBe(hasCode);
  },
);
