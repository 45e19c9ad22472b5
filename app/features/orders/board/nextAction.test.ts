/*
 * Checks which button label nextAction gives for an order and a set of permissions. Each table row
 * changes a base order in a few fields, and the rows come in near pairs that fix the precedence of
 * the rules, such as freight before online payment. Only the label is compared, not the status or
 * the address behind it.
 */
import type { OrderListItem } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { anOrder } from '../shared/testing.ts';
import { nextAction } from './nextAction.ts';

/**
 * These two roles are exact opposites, so a case shows which single permission an action depends
 * on.
 */
const manager = { canManage: true, canSell: false };
const seller = { canManage: false, canSell: true };
/**
 * The const assertion keeps 'unpaid' as a literal type, as a plain string would not fit the
 * payment status of an order.
 */
const unpaid = { paidCents: 0, paymentStatus: 'unpaid' } as const;

// An undefined label means that no action is expected.
test.each<{
  order: string;
  change: Partial<OrderListItem>;
  permissions: typeof manager;
  label: string | undefined;
}>([
  {
    order: 'a lent bag, for who may sell',
    change: { isConditional: true, status: 'open' },
    permissions: seller,
    label: 'Fechar condicional',
  },
  {
    order: 'a lent bag, for who may not',
    change: { isConditional: true, status: 'open' },
    permissions: manager,
    label: undefined,
  },
  {
    order: 'one that waits for its payment on the site',
    change: { ...unpaid, status: 'open', payOnline: true },
    permissions: manager,
    label: 'Ver pagamento',
  },
  {
    order: 'the same, while its freight is to be agreed on',
    change: {
      ...unpaid,
      ...{ status: 'open', payOnline: true, shippingQuote: { toAgree: true } },
    },
    permissions: manager,
    label: 'Informar frete',
  },
  {
    order: 'a ready one with money due',
    change: { ...unpaid, status: 'ready' },
    permissions: manager,
    label: 'Receber e concluir',
  },
  { order: 'a ready one', change: { status: 'ready' }, permissions: manager, label: 'Concluir' },
  {
    order: 'a parcel',
    change: { status: 'in_progress', deliveryType: 'shipping' },
    permissions: manager,
    label: 'Enviado',
  },
  {
    order: 'a parcel whose freight is not agreed on, while it is prepared',
    change: { status: 'confirmed', deliveryType: 'shipping', shippingQuote: { toAgree: true } },
    permissions: manager,
    label: 'Preparar',
  },
  {
    order: 'the same, before it is sent',
    change: { status: 'in_progress', deliveryType: 'shipping', shippingQuote: { toAgree: true } },
    permissions: manager,
    label: 'Informar frete',
  },
  {
    order: 'the same, sent and unpaid all the same',
    change: {
      ...unpaid,
      ...{ status: 'shipped', deliveryType: 'shipping', shippingQuote: { toAgree: true } },
    },
    permissions: manager,
    label: 'Informar frete',
  },
  {
    order: 'a new one, for a seller',
    change: { status: 'open' },
    permissions: seller,
    label: undefined,
  },
  {
    order: 'a canceled one',
    change: { status: 'canceled' },
    permissions: manager,
    label: undefined,
  },
])('$order: $label', ({ change, permissions, label }) => {
  // The change is spread last so that it wins over the base order. The base must have nothing due,
  // since the plain ready order expects "Concluir" and not "Receber e concluir".
  const order = { ...anOrder(), itemsPreview: '', paymentMethods: [], ...change };
  // The optional chaining turns a missing action into undefined, which the cases without a button
  // expect.
  expect(nextAction(order, permissions)?.label).toBe(label);
});
