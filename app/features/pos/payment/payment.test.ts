import {
  creditMethod,
  defaultPaymentMethods,
  joined,
  type PaymentMethod,
  type PaymentMethodType,
} from '@torvi/contracts';
import { expect, test, vi } from 'vitest';
import { dayFromToday, dueInstant } from './conditionalDue.ts';
import { mainActionOf } from './mainAction.ts';
import { methodTexts } from './methodTexts.ts';
import {
  amountsOf,
  customerAfterPayments,
  emptyDraft,
  entryOf,
  type PaymentDraft,
} from './paymentDraft.ts';
import type { PaymentMode } from './paymentMode.ts';
import { quickCashValues } from './quickCashValues.ts';

function method(type: PaymentMethodType, terms: Partial<PaymentMethod> = {}): PaymentMethod {
  const standard = defaultPaymentMethods.find((each) => each.type === type);
  if (!standard) throw new Error(`No standard method for ${type}`);
  return { ...standard, ...terms };
}

test.each([
  { sale: 'an ordinary price', amount: 45_90, offered: [45_90, 50_00, 60_00, 100_00] },
  { sale: 'a price below R$ 30', amount: 23_50, offered: [23_50, 30_00, 50_00, 100_00] },
  { sale: 'a price that is a note already', amount: 50_00, offered: [50_00, 60_00, 100_00] },
  { sale: 'a price above R$ 100', amount: 120_00, offered: [120_00, 150_00, 200_00] },
  { sale: 'a round hundred', amount: 200_00, offered: [200_00, 250_00, 300_00] },
  { sale: 'a small price', amount: 1_00, offered: [1_00, 10_00, 50_00, 100_00] },
  { sale: 'nothing to pay', amount: 0, offered: [] },
])('the cash offered for $sale', ({ amount, offered }) => {
  expect(quickCashValues(amount)).toEqual(offered);
});

test.each<{ of: PaymentMethod; creditCents?: number; tile: string }>([
  { of: method('debit_card'), tile: 'Débito / Cartão' },
  { of: method('debit_card', { label: 'Loja ao lado' }), tile: 'Loja ao lado / Cartão de débito' },
  { of: method('credit_card', { maxInstallments: 6 }), tile: 'Crédito / Cartão · até 6x' },
  { of: method('credit_card', { maxInstallments: 1 }), tile: 'Crédito / Cartão' },
  { of: method('credit_card', { label: 'Visa', maxInstallments: 6 }), tile: 'Visa / Até 6x' },
  {
    of: method('credit_card', { label: 'Visa', maxInstallments: 1 }),
    tile: 'Visa / Cartão de crédito',
  },
  { of: method('store_credit', { label: 'Caderneta' }), tile: 'Caderneta / Na conta da cliente' },
  { of: creditMethod, creditCents: 299_90, tile: 'Crédito na loja / R$ 299,90' },
  { of: method('cash', { type: 'voucher', label: 'Vale' }), tile: 'Vale' },
])('the tile "$tile"', ({ of, creditCents, tile }) => {
  const { label, description } = methodTexts(of, creditCents);
  expect(joined(' / ', [label, description]).replace('\u00a0', ' ')).toBe(tile);
});

const paid = (type: PaymentMethodType, amountCents: number) => ({
  method: type,
  methodId: type,
  label: type,
  amountCents,
});

test.each<{
  label: string;
  disabled?: boolean;
  mode?: PaymentMode;
  type?: PaymentMethodType;
  draft?: Partial<PaymentDraft>;
  hasCustomer?: boolean;
  isMethodRefused?: boolean;
}>([
  { label: 'Escolha a forma de pagamento', disabled: true },
  { label: 'Concluir venda · R$ 45,90', type: 'cash' },
  { label: 'Concluir venda · troco R$ 4,10', type: 'cash', draft: { receivedCents: 50_00 } },
  {
    label: 'Faltam R$ 5,90 no recebido',
    disabled: true,
    type: 'cash',
    draft: { receivedCents: 40_00 },
  },
  { label: 'Concluir venda · R$ 45,90', type: 'pix', draft: { receivedCents: 40_00 } },
  { label: 'Falta R$ 15,90', disabled: true, type: 'pix', draft: { splitCents: 30_00 } },
  { label: 'Escolha a cliente do fiado', disabled: true, type: 'store_credit' },
  { label: 'Concluir venda · R$ 45,90', type: 'store_credit', hasCustomer: true },
  {
    label: 'Escolha outra forma de pagamento',
    disabled: true,
    type: 'store_credit',
    hasCustomer: true,
    isMethodRefused: true,
  },
  {
    // The customer was removed from the sale after a payment on account.
    label: 'Escolha a cliente do fiado',
    type: 'cash',
    draft: { payments: [paid('store_credit', 30_00)] },
  },
  {
    label: 'Escolha a cliente do fiado',
    mode: 'pedido',
    draft: { payments: [paid('store_credit', 30_00)] },
  },
  { label: 'Concluir venda · R$ 45,90', draft: { payments: [paid('pix', 45_90)] } },
  { label: 'Salvar pedido', mode: 'pedido', type: 'cash', draft: { receivedCents: 10_00 } },
  { label: 'Escolha a cliente da condicional', mode: 'condicional' },
  { label: 'Abrir condicional', mode: 'condicional', hasCustomer: true },
])(
  'the main button says "$label"',
  ({ label, disabled = false, mode = 'venda', type, ...given }) => {
    const { hasCustomer = false, isMethodRefused = false } = given;
    const draft = { ...emptyDraft, ...given.draft };
    const chosen = type && method(type);
    const action = mainActionOf({
      mode,
      amounts: amountsOf(draft, chosen, 45_90),
      method: chosen,
      isMethodRefused,
      hasCustomer,
      hasCreditPayment: draft.payments.some((payment) => payment.method === 'store_credit'),
    });
    expect(action).toEqual({ label, disabled });
  },
);

test('only cash has a received amount, and only credit cards have installments', () => {
  const draft = { ...emptyDraft, receivedCents: 50_00, installments: 3 };
  expect(entryOf(draft, method('cash'), 45_90)).toMatchObject({
    receivedCents: 50_00,
    installments: 1,
  });
  expect(entryOf({ ...draft, receivedCents: 0 }, method('cash'), 45_90)).toMatchObject({
    receivedCents: 45_90,
  });
  const credit = entryOf(draft, method('credit_card'), 45_90);
  expect(credit).toMatchObject({ amountCents: 45_90, installments: 3 });
  expect(credit).not.toHaveProperty('receivedCents');
});

test('late in the evening, tomorrow is still the next day of the device', () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 31, 23, 50) });
  expect(dayFromToday(1)).toBe('2027-01-01');
  vi.useRealTimers();
  expect(dueInstant('2027-01-01')).toBe(new Date(2027, 0, 1, 20).toISOString());
  expect(dueInstant('')).toBeUndefined();
});

test('credit that pays a part of the sale is not offered for the rest', () => {
  const payments = [paid('store_credit', 30_00), paid('pix', 5_00)];
  expect(customerAfterPayments({ balanceCents: 50_00 }, { payments }).balanceCents).toBe(20_00);
});
