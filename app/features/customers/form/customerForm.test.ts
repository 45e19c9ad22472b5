/*
 * Follows a customer through the form: starting values, checks, and the payload that is sent.
 * Brazilian phones lose their punctuation and the prefix 55, while a foreign number keeps its plus
 * sign and country code.
 */
import type { Customer } from '@torvi/contracts';
import { expect, test } from 'vitest';
import {
  type CustomerFormValues,
  checkCustomer,
  customerPayload,
  customerToForm,
} from './customerForm.ts';

/**
 * Lacks a name, which is required. The checks below fill in "Ana" first, so that each case shows
 * only its own fault.
 */
const empty = customerToForm(undefined);

test('a new customer starts with what was looked for', () => {
  const phoneOf = (phone: string) => customerToForm(undefined, { phone }).phone;
  expect(phoneOf('(11) 98765-4321')).toBe('11987654321');
  expect(phoneOf('+55 11 98765-4321')).toBe('11987654321');
  expect(phoneOf('+351 912 345 678')).toBe('+351912345678');
  expect(customerToForm({ phone: '551133334444' } as Customer).phone).toBe('1133334444');
});

test.each<{ typed: Partial<CustomerFormValues>; faults: object }>([
  { typed: { name: ' ' }, faults: { name: 'Informe o nome do cliente' } },
  {
    typed: { phone: '119876543' },
    faults: { phone: 'Telefone incompleto. Informe o DDD e o número.' },
  },
  {
    typed: { phone: '+351912345678' },
    faults: { phone: 'Só telefones do Brasil. Anote este nas observações.' },
  },
  { typed: { document: '123456789012' }, faults: { document: 'Complete o CNPJ ou o CPF' } },
  { typed: { email: 'ana@' }, faults: { email: 'E-mail inválido' } },
  { typed: { phone: '', document: '12ABC34501DE35' }, faults: {} },
])('$typed', ({ typed, faults }) => {
  // Compares the whole result, so an unexpected extra message fails the case too. The last case
  // expects no faults for an empty phone and a document with letters.
  expect(checkCustomer({ ...empty, name: 'Ana', ...typed })).toEqual(faults);
});

test('empty fields are sent as none, and a limit of nothing is none', () => {
  const sent = customerPayload({ ...empty, name: ' Ana ', creditLimitCents: 0, notes: '  ' });
  expect(sent).toMatchObject({ name: 'Ana', phone: null, notes: null, creditLimitCents: null });
});
