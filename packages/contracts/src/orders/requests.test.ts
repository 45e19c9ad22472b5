import { expect, test } from 'vitest';
import { check } from '../schema/check.ts';
import { orderCreateSchema, orderShippingSchema } from './requests.ts';

const items = [{ name: 'Ajuste', quantity: 1, unitPriceCents: 15_00 }];
const cash = { method: 'cash', amountCents: 15_00 };

test.each([
  { what: 'no items', sent: { items: [] }, fields: { items: 'Adicione pelo menos um item' } },
  {
    what: 'a quantity that rounds to nothing',
    sent: { items: [{ quantity: 0.0004 }] },
    fields: { 'items.0.quantity': 'Informe a quantidade' },
  },
  {
    what: 'less cash than it pays',
    sent: { items, payments: [{ ...cash, receivedCents: 10_00 }] },
    fields: { 'payments.0.receivedCents': 'Valor recebido menor que o pagamento.' },
  },
  {
    what: 'a barcode in the field of the cash',
    sent: { items, payments: [{ ...cash, receivedCents: 7_891_234_567_895 }] },
    fields: { 'payments.0.receivedCents': 'O valor máximo é R$ 10.000.000,00' },
  },
  {
    what: 'a day as a moment',
    sent: { items, createdOfflineAt: '2026-03-02' },
    fields: { createdOfflineAt: 'Data inválida' },
  },
])('an order with $what is refused', ({ sent, fields }) => {
  expect(check(orderCreateSchema, sent)).toEqual({ ok: false, fields });
});

test('what is no part of the contract is dropped, and moments come in one form', () => {
  const payments = [{ ...cash, label: 'Dinheiro' }];
  const createdOfflineAt = '2026-03-02T12:00:00-03:00';
  const order = check(orderCreateSchema, { items, payments, createdOfflineAt });
  expect(order).toMatchObject({ value: { createdOfflineAt: '2026-03-02T15:00:00.000Z' } });
  expect(order.ok && order.value.payments[0]).not.toHaveProperty('label');
});

test.each([
  { typed: ' aa 123 456 789 br ', trackingCode: 'AA123456789BR' },
  { typed: '  ', trackingCode: null },
  { typed: 'abc', trackingCode: undefined },
])('the tracking code "$typed" is kept as $trackingCode', ({ typed, trackingCode }) => {
  const sent = check(orderShippingSchema, { trackingCode: typed });
  expect(sent.ok ? sent.value.trackingCode : undefined).toBe(trackingCode);
});
