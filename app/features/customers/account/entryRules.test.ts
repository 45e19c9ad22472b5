import type { CustomerAccountEntry } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { entryDetail, entryTitle, halfOf, isReversible, previewEntry } from './entryRules.ts';

const customer = { balanceCents: -80_00, allowCredit: true, creditLimitCents: 100_00 };
const purchase = { kind: 'charge', direction: 'credit' } as const;

test('a purchase stays within the limit, which credit does not raise', () => {
  const effect = (amountCents: number) => previewEntry(customer, { ...purchase, amountCents });
  expect(effect(20_00)).toMatchObject({ balanceAfterCents: -100_00, isOverLimit: false });
  expect(effect(20_01)).toMatchObject({ isOverLimit: true, availableCents: 20_00 });
  const inCredit = { ...customer, balanceCents: 50_00 };
  expect(previewEntry(inCredit, { ...purchase, amountCents: 1 }).availableCents).toBe(100_00);
});

test('a correction asks neither for the right to buy on credit nor for room', () => {
  const blocked = { ...customer, allowCredit: false };
  expect(previewEntry(blocked, { ...purchase, amountCents: 1 }).isBlocked).toBe(true);
  const correction = { kind: 'adjustment', direction: 'debit', amountCents: 500_00 } as const;
  expect(previewEntry(blocked, correction)).toMatchObject({
    balanceAfterCents: -580_00,
    isBlocked: false,
    isOverLimit: false,
  });
});

test('half of an odd debt goes up to the cent', () => {
  expect([10_01, 1].map(halfOf)).toEqual([5_01, 1]);
});

const entry: CustomerAccountEntry = {
  id: 'entry',
  type: 'adjustment',
  deltaCents: 10_00,
  balanceAfterCents: 0,
  paymentMethod: null,
  note: null,
  orderId: null,
  orderNumber: null,
  canceledAt: null,
  createdAt: '2025-03-05T12:00:00Z',
  userName: null,
};

test.each<{ change: Partial<CustomerAccountEntry>; line: string; reversible: boolean }>([
  {
    change: { type: 'charge', note: 'Compra fiado', orderId: 'o', orderNumber: 12 },
    line: 'Compra fiado | ',
    reversible: false,
  },
  {
    change: { type: 'charge', note: 'Compra com crédito', orderId: 'o', orderNumber: 12 },
    line: 'Compra com crédito | ',
    reversible: false,
  },
  // A member typed the words "Compra com crédito" here. Since the entry belongs to no sale, the note is shown.
  {
    change: { type: 'charge', note: 'Compra com crédito' },
    line: 'Compra fiado | Compra com crédito',
    reversible: true,
  },
  {
    change: { type: 'payment', paymentMethod: 'pix', note: 'pagou metade' },
    line: 'Pagamento recebido | Pix · Pagou metade',
    reversible: true,
  },
  { change: { note: 'Vale-troca — blusa' }, line: 'Vale-troca | Blusa', reversible: true },
  { change: { note: 'Estorno: erro' }, line: 'Estorno | Erro', reversible: false },
  { change: { deltaCents: -1 }, line: 'Ajuste (aumentou a dívida) | ', reversible: true },
  {
    change: { canceledAt: '2025-03-06T12:00:00Z' },
    line: 'Ajuste (diminuiu a dívida) | ',
    reversible: false,
  },
])('$line', ({ change, line, reversible }) => {
  const full = { ...entry, ...change };
  expect(`${entryTitle(full)} | ${entryDetail(full)}`).toBe(line);
  expect(isReversible(full)).toBe(reversible);
});
