import type { FinanceEntry } from '@torvi/contracts';
import { expect, test } from 'vitest';
import {
  checkEntryForm,
  type EntryFormValues,
  entryChanges,
  entryRequest,
  initialEntryValues,
} from './entryForm.ts';

const day = { today: '2025-03-18', zone: 'America/Sao_Paulo' };
const blank = initialEntryValues(null, 'expense', day);
const rent = { ...blank, description: ' Aluguel ', amountCents: 3_000_00 };

const saved = {
  id: 'e1',
  type: 'expense',
  description: 'Aluguel',
  amountCents: 3_000_00,
  status: 'paid',
  dueDate: '2025-03-05',
  competenceDate: '2025-03-15',
  // Still the 5th in the store's time zone.
  paidAt: '2025-03-06T01:30:00Z',
  accountId: 'bank',
  categoryId: 'gone from the list',
  paymentMethod: 'pix',
  supplierId: null,
  counterparty: null,
  customerId: null,
  documentNumber: null,
  notes: null,
} as FinanceEntry;

test('a new entry goes out whole, and only what was paid has a day', () => {
  expect(entryRequest({ ...rent, notes: ' ', accountId: 'bank' })).toEqual({
    type: 'expense',
    description: 'Aluguel',
    amountCents: 3_000_00,
    categoryId: null,
    dueDate: '2025-03-18',
    paid: false,
    paidAt: null,
    paymentMethod: null,
    counterparty: null,
    customerId: null,
    notes: null,
    repeatMonths: 1,
    accountId: 'bank',
    competenceDate: null,
    supplierId: null,
    documentNumber: null,
  });
  expect(entryRequest({ ...rent, paid: true, repeat: true, repeatMonths: 12 })).toMatchObject({
    paid: true,
    paidAt: '2025-03-18',
    repeatMonths: 12,
  });
  const supplierId = 'the one of the expense that it was';
  expect(entryRequest({ ...rent, type: 'income', supplierId }).supplierId).toBeNull();
});

test.each<[string, Partial<EntryFormValues>, object]>([
  ['nothing', {}, {}],
  ['a note', { notes: 'Recibo na gaveta' }, { notes: 'Recibo na gaveta' }],
  ['the month it counts in', { competenceMonth: '2025-04' }, { competenceDate: '2025-04-01' }],
  ['no month of its own', { competenceMonth: '' }, { competenceDate: null }],
  ['the day it was paid', { paidDate: '2025-03-07' }, { paid: true, paidAt: '2025-03-07' }],
  ['that it was not paid after all', { paid: false }, { paid: false, paidAt: null }],
  ['another account', { accountId: 'drawer' }, { accountId: 'drawer' }],
])('a change of %s sends just that', (_what, changes, sent) => {
  const values = { ...initialEntryValues(saved, 'expense', day), ...changes };
  expect(entryChanges(values, saved, day)).toEqual(sent);
});

test.each<[Partial<EntryFormValues>, object]>([
  [{}, {}],
  [{ description: ' ' }, { description: 'Descreva o lançamento' }],
  [{ amountCents: 0 }, { amountCents: 'Informe o valor' }],
  [{ dueDate: '' }, { dueDate: 'Informe a data de vencimento' }],
  [{ competenceMonth: '03/2025' }, { competenceMonth: 'Escolha o mês' }],
  [
    { paid: true, paidDate: '2025-03-19' },
    { paidDate: 'A data do pagamento não pode ser no futuro' },
  ],
  [{ repeat: true, repeatMonths: 1 }, { repeatMonths: 'Escolha de 2 a 60 meses' }],
  [{ repeat: true, repeatMonths: 61 }, { repeatMonths: 'Escolha de 2 a 60 meses' }],
  [{ notes: 'a'.repeat(1_001) }, { notes: 'Use no máximo 1000 caracteres' }],
])('%o is told: %o', (typed, messages) => {
  expect(checkEntryForm({ ...rent, ...typed }, day.today)).toEqual(messages);
});
