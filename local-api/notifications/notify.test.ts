/*
 * Checks that a task which one member begins and can't finish is handed to those who can. Each
 * entry in `tasks` performs its task through the API and returns the notification it should cause;
 * one table-driven test then runs it as a member with few permissions and again as the owner. The
 * inboxes of owner and manager are shared by the tests, so they are marked as read before a check
 * that relies on unread items.
 */
import {
  type Customer,
  formatOrderNumber,
  formatPhone,
  type NotificationList,
  type NotificationRecord,
  type Order,
  type PagedList,
  type PermissionKey,
  type Product,
  type Purchase,
  type SessionRecord,
  type TeamMember,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { awaitPix } from '../demo/onlinePayments.ts';
import { orders } from '../orders/orders.ts';
import { followPending } from '../payments/followPending.ts';
import { Outbox } from '../server/outbox.ts';
import { type Device, daysAgo, testShop } from '../testing/testShop.ts';

const shop = testShop();

interface Task {
  task: string;
  /** Permissions with which a member can begin the task but not finish it. */
  permissions: PermissionKey[];
  /** Begins the task, and returns the notification that should ask others to finish it. */
  begin: (call: Device) => Promise<Partial<NotificationRecord>>;
  /**
   * Whether the manager should be told too. False: only the owner is.
   */
  isForManagers: boolean;
}

/**
 * Orders one cap for R$ 40,00 and leaves the order uncompleted. Payments given by the tasks add up
 * to that price.
 */
const orderCap = async (call: Device, payments: object[] = [], customerId?: string) => {
  const items = [{ name: 'Boné', quantity: 1, unitPriceCents: 40_00 }];
  return (await call<Order>('POST /orders', { items, payments, customerId, complete: false })).body;
};

/** Creates a skirt with these prices. Returns a function that buys and receives five of them. */
async function goodsFor(prices: Partial<Product>) {
  // The owner creates the product, because the member who buys it may lack the permission to do
  // so.
  const owner = await shop.signedIn();
  const { id: productId } = (await owner<Product>('POST /products', { name: 'Saia', ...prices }))
    .body;
  return async (call: Device, unitCostCents: number) => {
    const items = [{ productId, description: 'Saia', quantity: 5, unitCostCents }];
    const purchase = (await call<Purchase>('POST /purchases', { items })).body;
    // Receiving refers to the purchase's items by id, and these ids are known only from the reply.
    const came = purchase.items.map((item) => ({ itemId: item.id, receivedQty: 5 }));
    await call(`POST /purchases/${purchase.id}/receive`, { items: came });
    return purchase;
  };
}

const tasks: Task[] = [
  {
    task: 'to refund what was paid on the site',
    permissions: ['sales.create', 'orders.manage'],
    async begin(call) {
      const { db } = shop.api;
      const { id, number } = await orderCap(call);
      // `awaitPix` is given the stored order, not the record that the API returned.
      const order = orders.get(db, id) ?? expect.fail();
      const charge = awaitPix(db, order, { expiresAt: daysAgo(-1), paysAt: daysAgo(0) });
      // Has to run before the order is canceled, so that there is a payment on the site to refund.
      followPending(db, new Outbox());
      await call(`POST /orders/${id}/cancel`, { refundPayments: true });
      return {
        title: `Devolva o pagamento do pedido ${formatOrderNumber(number)}, que foi cancelado`,
        body: 'R$ 40,00',
        link: `/pedidos/cobrancas?cobranca=${charge.id}`,
      };
    },
    isForManagers: false,
  },
  {
    task: 'to send back a Pix to the shop',
    permissions: ['sales.create', 'orders.manage'],
    async begin(call) {
      const found = await call<PagedList<Customer>>('GET /customers?q=joana');
      const customer = found.body.items[0] ?? expect.fail();
      // Only the Pix part has to be sent back by hand, so the text below says R$ 30,00 and not R$
      // 40,00.
      const payments = [
        { method: 'pix', amountCents: 30_00 },
        { method: 'cash', amountCents: 10_00 },
      ];
      const { id, number } = await orderCap(call, payments, customer.id);
      // Has no final period. The notification adds one, as the expected text shows.
      const reason = 'Erro no lançamento';
      await call(`POST /orders/${id}/cancel`, { reason, refundPayments: true });
      // Cash is returned at the counter at once, so this order causes no notification.
      const paidInCash = await orderCap(call, [{ method: 'cash', amountCents: 40_00 }]);
      await call(`POST /orders/${paidInCash.id}/cancel`, { refundPayments: true });
      return {
        title: `Pix do pedido ${formatOrderNumber(number)}, que foi cancelado`,
        body: `R$ 30,00 para ${customer.name}, ${formatPhone(customer.phone)}. Chegou e ninguém devolveu ainda? Envie pelo app do banco. Motivo: ${reason}.`,
        link: `/pedidos/${id}`,
      };
    },
    isForManagers: true,
  },
  {
    task: 'to set prices for goods that cost more than before',
    permissions: ['purchases.manage'],
    async begin(call) {
      const receive = await goodsFor({ priceCents: 180_00 });
      // The first purchase sets the cost to compare with and must cause no notification. The
      // second costs R$ 110,00 instead of R$ 90,00, which is still below the price of R$ 180,00.
      await receive(call, 90_00);
      const { id, number } = await receive(call, 110_00);
      return {
        title: `Confira os preços da Compra #${number}`,
        link: `/estoque/compras/${id}#precos-da-compra`,
      };
    },
    isForManagers: true,
  },
  {
    task: 'to mark a bill as paid',
    permissions: ['cash.operate'],
    async begin(call) {
      // The drawer starts with R$ 300,00, which covers the R$ 170,00 taken out below.
      await call('POST /finance/cash/open', { openingAmountCents: 300_00 });
      const take = (amountCents: number, reason: string) =>
        call('POST /finance/cash/movements', { type: 'withdrawal', amountCents, reason });
      // A withdrawal for another reason must not notify anybody. If it did, the inbox would hold
      // two items instead of one.
      await take(20_00, 'Troco do motoboy');
      await take(150_00, 'Pagamento de fornecedor');
      const { name } = (await call<SessionRecord>('GET /auth/me')).body.user;
      return {
        title: `${name} tirou dinheiro do caixa`,
        body: 'R$ 150,00 · Pagamento de fornecedor. Se foi para pagar uma conta já lançada, marque essa conta como paga.',
      };
    },
    isForManagers: true,
  },
];

test.each(tasks)(
  '$task is left to those who may, unless it is one of them who begins',
  async ({ permissions, begin, isForManagers }) => {
    const [owner, manager] = [await shop.signedIn(), await shop.signedIn('gerente@loja.example')];
    // Empties both unread lists before the task begins, so that what they hold afterwards was
    // caused by the task alone.
    const toldAfter = async (call: Device) => {
      for (const each of [owner, manager]) await each('POST /notifications/read-all');
      const asked = await begin(call);
      const unread = async (reader: Device) =>
        (await reader<NotificationList>('GET /notifications?unread=true')).body.items;
      return { asked, owner: await unread(owner), manager: await unread(manager) };
    };

    const told = await toldAfter(await shop.signedInWith(permissions));
    // `toMatchObject` compares arrays by length too, so one surplus notification fails the test,
    // while fields missing from `asked` aren't checked.
    expect(told.owner).toMatchObject([told.asked]);
    expect(told.manager).toMatchObject(isForManagers ? [told.asked] : []);
    // The owner may finish each task, so nobody is told, not even the manager who could also do
    // it.
    expect(await toldAfter(owner)).toMatchObject({ owner: [], manager: [] });
  },
);

test('whoever may not open a canceled order gets no link to it', async () => {
  const owner = await shop.signedIn();
  const email = 'gerente@loja.example';
  const { id } =
    (await owner<TeamMember[]>('GET /team/members')).body.find((each) => each.email === email) ??
    expect.fail();
  const giveAccess = (access: object) => owner(`PATCH /team/members/${id}`, access);
  // With this permission alone, the manager may deal with the refund but not open the order.
  await giveAccess({ role: 'custom', permissions: ['finance.manage'] });
  const seller = await shop.signedInWith(['sales.create', 'orders.manage']);
  const order = await orderCap(seller, [{ method: 'pix', amountCents: 40_00 }]);
  await seller(`POST /orders/${order.id}/cancel`, { refundPayments: true });
  const links = [owner, await shop.signedIn(email)].map(
    async (call) => (await call<NotificationList>('GET /notifications')).body.items[0]?.link,
  );
  // Both are notified, but the manager's copy has null in place of the link.
  expect(await Promise.all(links)).toEqual([`/pedidos/${order.id}`, null]);
  // Restores the role, because other tests sign in with the same account.
  await giveAccess({ role: 'manager' });
});

// In the second case the cost of R$ 300,00 is below the normal price of R$ 400,00 but above the
// promotional R$ 180,00, so the warning appears only if the promotion is compared.
test.each([
  ['price', { priceCents: 180_00 }],
  ['promotion', { priceCents: 400_00, promoPriceCents: 180_00 }],
])('whoever receives goods that cost more than their %s is reminded of it', async (_, prices) => {
  const owner = await shop.signedIn();
  const receive = await goodsFor(prices);
  const told = async () =>
    (await owner<NotificationList>('GET /notifications?unread=true')).body.items;
  await owner('POST /notifications/read-all');
  await receive(owner, 90_00);
  expect(await told()).toEqual([]);
  // The owner may change prices and began the task, yet is told this time, unlike in the task
  // above where the cost rose but stayed below the price.
  const { number } = await receive(owner, 300_00);
  expect(await told()).toMatchObject([
    { title: `Confira os preços da Compra #${number}`, body: 'Há preço abaixo do custo.' },
  ]);
});
