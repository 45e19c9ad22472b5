/*
 * Checks each step that can provide an account, and the case where none does. The shared lists
 * include a disabled payment method and an archived account that must be passed over.
 */
import { expect, test } from 'vitest';
import type { PaymentMethodType } from '../orders/payments.ts';
import { resolveAccount } from './resolveAccount.ts';

const account = (id: string, is: { isActive?: boolean; isDefault?: boolean } = {}) => ({
  id,
  isActive: true,
  isDefault: false,
  ...is,
});
const method = (type: PaymentMethodType, accountId: string, enabled = true) => ({
  type,
  accountId,
  enabled,
});

const accounts = [
  account('drawer', { isDefault: true }),
  account('old bank', { isActive: false }),
  account('bank'),
];
/**
 * The disabled pix method comes first and leads to an active account, so `bank` wins only because
 * enabled methods are tried first.
 */
const methods = [
  method('pix', 'drawer', false),
  method('pix', 'bank'),
  method('credit_card', 'old bank'),
  method('credit_card', 'bank'),
  method('boleto', 'old bank'),
];

test.each([
  ['its own account', { accountId: 'bank', method: 'pix' }, 'bank', 'entry'],
  ['the way in use, not an earlier one', { method: 'pix' }, 'bank', 'method'],
  ['the way it is paid', { accountId: 'old bank', method: 'credit_card' }, 'bank', 'method'],
  ['the default, as its way leads to an archived one', { method: 'boleto' }, 'drawer', 'default'],
] as const)('money goes by %s', (_reason, money, id, source) => {
  expect(resolveAccount(money, accounts, methods)).toEqual({ id, source });
});

test('without a default account money may have nowhere to go', () => {
  // No method has the type `cash` and the only account isn't the default, so every step fails.
  expect(resolveAccount({ method: 'cash' }, [account('bank')], methods)).toBeNull();
});
