import type { Order } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { anItem, anOrder, aQuote } from '../shared/testing.ts';
import { nextSteps } from './nextStep.ts';
import { type OrderKeys, orderRights } from './orderRights.ts';

const nothing: OrderKeys = {
  managesOrders: false,
  sells: false,
  cancels: false,
  asksProviders: false,
};
const seller = { ...nothing, sells: true };
const manager = { ...nothing, managesOrders: true, asksProviders: true };

const unpaid: Partial<Order> = { paidCents: 0, payments: [], paymentStatus: 'unpaid' };
const online: Partial<Order> = { ...unpaid, status: 'open', payOnline: true };

test.each<{ order: string; change: Partial<Order>; keys: OrderKeys; buttons: string[] }>([
  {
    order: 'a lent bag',
    change: { ...unpaid, status: 'open', isConditional: true },
    keys: seller,
    buttons: ['Fechar condicional'],
  },
  {
    order: 'a lent bag, without the right to sell',
    change: { ...unpaid, status: 'open', isConditional: true },
    keys: manager,
    buttons: [],
  },
  {
    order: 'one in progress with money due, for a seller',
    change: { ...unpaid, status: 'in_progress' },
    keys: seller,
    buttons: ['Registrar pagamento'],
  },
  {
    order: 'the same for a manager',
    change: { ...unpaid, status: 'in_progress' },
    keys: manager,
    buttons: ['Marcar como pronto', 'Receber'],
  },
  {
    order: 'one that is ready and paid',
    change: { status: 'ready' },
    keys: manager,
    buttons: ['Concluir pedido'],
  },
  {
    order: 'one that is ready and unpaid',
    change: { ...unpaid, status: 'ready' },
    keys: manager,
    buttons: ['Receber e concluir'],
  },
  {
    order: 'one that waits for the site, without a charge',
    change: { ...online, customerPhone: '5511987654321' },
    keys: manager,
    buttons: ['Copiar link de pagamento', 'Chamar no WhatsApp'],
  },
  { order: 'a finished sale', change: {}, keys: nothing, buttons: ['Compartilhar', 'Recibo'] },
])('$order offers $buttons', ({ change, keys, buttons }) => {
  const order = anOrder(change);
  const { primary, secondary } = nextSteps(order, orderRights(order, keys));
  expect([primary, secondary].flatMap((button) => button?.label ?? [])).toEqual(buttons);
});

test('who may cancel and take back depends on how far the order is', () => {
  const rights = (change: Partial<Order>, keys: Partial<OrderKeys>) =>
    orderRights(anOrder(change), { ...nothing, ...keys });
  expect(rights({ status: 'open' }, { cancels: true }).mayCancel).toBe(true);
  expect(rights({}, { managesOrders: true }).mayCancel).toBe(false);
  expect(rights({}, { cancels: true })).toMatchObject({ mayCancel: true, mayReturn: true });
  const allBack = { items: [anItem({ quantity: 2, returnedQty: 2 })] };
  expect(rights(allBack, { cancels: true }).mayReturn).toBe(false);
  expect(rights({ status: 'canceled' }, { cancels: true }).mayCancel).toBe(false);
});

test('a freight that was left to agree on is told, and mended, until the order is over', () => {
  const may = (change: Partial<Order>, keys: Partial<OrderKeys> = { sells: true }) => {
    const order = anOrder({ status: 'ready', shippingQuote: aQuote({ toAgree: true }), ...change });
    return orderRights(order, { ...nothing, ...keys }).mayAgreeFreight;
  };
  const { breakdown } = aQuote();
  const told = aQuote({ breakdown: { ...breakdown, method: 'to_agree' } });
  expect([may({}), may({}, { managesOrders: true }), may({ shippingQuote: told })]).not.toContain(
    false,
  );
  expect([
    may({}, { cancels: true, asksProviders: true }),
    may({ status: 'completed' }),
    may({ shippingQuote: aQuote() }),
  ]).not.toContain(true);
});
