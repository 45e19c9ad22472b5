/*
 * Checks which buttons the order page offers and what a user may do with an order. The first test
 * is a table: each row builds an order, passes it with a set of user rights through
 * orderPermissions, and hands the result to nextSteps, so both functions are tested together. The
 * other two tests look at orderPermissions alone, for cancelling, returns, freight and early
 * completion. An order built without changes behaves as a completed, paid sale, and each case
 * states just how it differs from that.
 */
import type { Order } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { anItem, anOrder, aQuote } from '../shared/testing.ts';
import { nextSteps } from './nextStep.ts';
import { orderPermissions, type UserOrderPermissions } from './orderPermissions.ts';

/**
 * Base for the rights below: a case grants a right by overriding a key, so a failure points to the
 * rights that the case names.
 */
const nothing: UserOrderPermissions = {
  managesOrders: false,
  sells: false,
  cancels: false,
  asksProviders: false,
};
const seller = { ...nothing, sells: true };
const manager = { ...nothing, managesOrders: true, asksProviders: true };

/**
 * All payment fields change together, so that the order consistently has its full amount due.
 */
const unpaid: Partial<Order> = { paidCents: 0, payments: [], paymentStatus: 'unpaid' };
const online: Partial<Order> = { ...unpaid, status: 'open', payOnline: true };

// Expected labels are listed with the primary button first. An empty list means that the page
// offers no main button.
test.each<{ order: string; change: Partial<Order>; keys: UserOrderPermissions; buttons: string[] }>(
  [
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
      order: 'a parcel whose freight is not agreed on',
      change: {
        ...unpaid,
        ...{
          status: 'shipped',
          deliveryType: 'shipping',
          shippingQuote: aQuote({ toAgree: true }),
        },
      },
      keys: manager,
      buttons: ['Informar frete', 'Receber'],
    },
    {
      order: 'one that waits for the site, without a charge',
      change: { ...online, customerPhone: '5511987654321' },
      keys: manager,
      buttons: ['Copiar link de pagamento', 'Chamar no WhatsApp'],
    },
    {
      order: 'the same, while its freight is to be agreed on',
      change: { ...online, shippingQuote: aQuote({ toAgree: true }) },
      keys: manager,
      buttons: ['Informar frete', 'Receber'],
    },
    { order: 'a finished sale', change: {}, keys: nothing, buttons: ['Compartilhar', 'Recibo'] },
  ],
)('$order offers $buttons', ({ change, keys, buttons }) => {
  const order = anOrder(change);
  const { primary, secondary } = nextSteps(order, orderPermissions(order, keys));
  // A missing button contributes nothing to the list, so a lone primary button gives one label and
  // an empty result gives [].
  expect([primary, secondary].flatMap((button) => button?.label ?? [])).toEqual(buttons);
});

test('who may cancel and take back depends on how far the order is', () => {
  const permissions = (change: Partial<Order>, keys: Partial<UserOrderPermissions>) =>
    orderPermissions(anOrder(change), { ...nothing, ...keys });
  // Before completion, either managesOrders or cancels is enough to cancel. Once the sale is
  // completed, managesOrders no longer counts.
  expect(permissions({ status: 'open' }, { cancels: true }).mayCancel).toBe(true);
  expect(permissions({}, { managesOrders: true })).toMatchObject({
    mayCancel: false,
    mayReturn: false,
  });
  const onTheWay = permissions({ status: 'shipped' }, { managesOrders: true });
  expect(onTheWay).toMatchObject({ mayCancel: true, mayReturn: true });
  // The right to cancel doesn't make an order returnable: at "ready" the goods haven't left,
  // whereas "shipped" above allows a return.
  expect(permissions({ status: 'ready' }, { cancels: true }).mayReturn).toBe(false);
  expect(permissions({}, { cancels: true })).toMatchObject({ mayCancel: true, mayReturn: true });
  // Both pieces are already back, 2 of 2, so nothing remains to be returned although the sale
  // itself is returnable.
  const allBack = { items: [anItem({ quantity: 2, returnedQty: 2 })] };
  expect(permissions(allBack, { cancels: true }).mayReturn).toBe(false);
  expect(permissions({ status: 'canceled' }, { cancels: true }).mayCancel).toBe(false);
});

test('the freight of what is brought can change until the order is over, and then go back', () => {
  const permissions = (
    change: Partial<Order>,
    keys: Partial<UserOrderPermissions> = { sells: true },
  ) =>
    orderPermissions(anOrder({ status: 'shipped', deliveryType: 'delivery', ...change }), {
      ...nothing,
      ...keys,
    });
  expect(permissions({}).mayAgreeFreight).toBe(true);
  expect(permissions({}, { managesOrders: true }).mayAgreeFreight).toBe(true);
  expect(permissions({}, { cancels: true }).mayAgreeFreight).toBe(false);
  // The fee of 1500 cents matters: after completion, a fee above zero is one of the conditions for
  // changing the freight. The user then needs cancels together with sells or managesOrders, which
  // is why each of the first two expectations fails on one right.
  const sold = { status: 'completed', deliveryFeeCents: 15_00 } as const;
  expect(permissions(sold).mayAgreeFreight).toBe(false);
  expect(permissions(sold, { cancels: true }).mayAgreeFreight).toBe(false);
  expect(permissions(sold, { sells: true, cancels: true }).mayAgreeFreight).toBe(true);
  expect(permissions({ deliveryType: 'pickup' }).mayAgreeFreight).toBe(false);

  // An order can't be completed early while its delivery fee isn't agreed on.
  const early = { status: 'confirmed', deliveryType: 'shipping' } as const;
  const shippingQuote = aQuote({ toAgree: true });
  // These two expectations differ just in the quote, so the open freight alone must turn the
  // permission off.
  expect(permissions(early, manager).mayFinishEarly).toBe(true);
  expect(permissions({ ...early, shippingQuote }, manager).mayFinishEarly).toBe(false);
});
