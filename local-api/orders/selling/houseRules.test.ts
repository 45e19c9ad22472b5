/*
 * Checks which rules bind a sale at the counter, and that a sale which breaks them is still booked
 * when it arrives as an offline sale. Direct orders must be refused with a message, while `sync`
 * with the `offline` fields must be accepted. The later tests follow what was charged, and how a
 * payment on the customer's account is split between her credit and new debt. Their steps depend
 * on their order, because balances build on what the steps before have left.
 */
import {
  type Customer,
  creditMethod,
  defaultPaymentMethods,
  type Order,
  rolePresets,
  type SalesSettings,
} from '@torvi/contracts';
import { afterEach, expect, test } from 'vitest';
import { offline, register, sale, setHouseRules, stockOf, sync } from '../../testing/counter.ts';
import { testShop } from '../../testing/testShop.ts';
import { wrongAccounts } from '../../testing/wrongAccounts.ts';
import { wrongBalances } from '../../testing/wrongBalances.ts';
import { orders } from '../orders.ts';

const shop = testShop();
// Both lists must be empty after every test, so a test that asserts only messages also fails if
// its sales leave wrong balances or accounts behind.
afterEach(() => {
  expect(wrongBalances(shop.api.db)).toEqual([]);
  expect(wrongAccounts(shop.api.db)).toEqual([]);
});

// The amounts lie just beyond each rule. A cap costs 50_00, so 44_99 takes off 5_01, slightly more
// than 10%. The lines of 6 and 5 pieces leave 4 and then -1 of 10 caps; the message tells the 10
// from before the first line, not the 4 before the one that failed.
test.each<{
  what: string;
  rules?: Partial<SalesSettings>;
  sent: { items?: object[]; discount?: object; couponCode?: string };
  /**
   * Absent: 50_00, the price of the single cap that is sold when `sent` names no items.
   */
  paidCents?: number;
  message: string;
}>([
  {
    what: 'more than there is',
    rules: { allowNegativeStock: false },
    sent: { items: [{ quantity: 6 }, { quantity: 5 }] },
    paidCents: 550_00,
    message: 'Só há 10 de “Boné” no estoque.',
  },
  {
    what: 'a sale without a customer, where the store wants one',
    rules: { requireCustomer: true },
    sent: {},
    message: 'Esta loja pede cliente em toda venda.',
  },
  {
    what: 'a line discount beyond the limit',
    sent: { items: [{ quantity: 1, unitPriceCents: 44_99 }] },
    paidCents: 44_99,
    message: 'Desconto em “Boné” acima do seu limite de 10%. Peça para um gerente.',
  },
  {
    what: 'a sale discount beyond the limit',
    sent: { discount: { type: 'fixed', value: 5_01 } },
    paidCents: 44_99,
    message: 'Desconto acima do seu limite de 10%. Peça para um gerente.',
  },
  {
    what: 'a coupon that has run out',
    sent: { couponCode: 'SEMANA5' },
    paidCents: 47_50,
    message: 'Este cupom expirou.',
  },
  {
    what: 'less money than the sale costs',
    // The service charge is switched off, so its percentage doesn't count.
    rules: { surchargePercent: 10 },
    sent: {},
    paidCents: 45_00,
    message:
      'Os pagamentos somam R$ 45,00, e a venda custa R$ 50,00. Confira o carrinho e cobre de novo.',
  },
])('$what is refused at the counter, but not once it is over', async (sample) => {
  const { rules = {}, sent, paidCents = 50_00, message } = sample;
  await setHouseRules(await shop.signedIn(), rules);
  const cap = await register(await shop.signedIn());
  // The rules are set by the default account, but this one sells, because the discount messages
  // speak of the seller's own limit of 10%.
  const call = await shop.signedIn('vendas@loja.example');
  const { items = [{ quantity: 1 }], ...more } = sent;
  const request = sale(cap, paidCents, {
    ...more,
    items: items.map((item) => ({ productId: cap.id, ...item })),
  });

  // `bookOrder` adds the order and moves the stock before `demandInStock` can refuse. The
  // unchanged count and the stock of 10 therefore show that a refusal also undoes what was already
  // written.
  const booked = orders.all(shop.api.db).length;
  const refused = await call('POST /orders', request);
  expect(refused.body.error.message).toBe(message);
  expect(orders.all(shop.api.db)).toHaveLength(booked);
  expect(await stockOf(call, cap)).toBe(10);

  // The same request, now with the time of an offline sale, skips `demandSellable` and
  // `demandInStock`.
  expect(await sync(call, { ...request, ...offline })).toMatchObject([{ ok: true }]);
  // `momentOf` keeps the device's time only if it is neither in the future nor before the store
  // existed, so `offline` needs a time between the two.
  const last = orders.all(shop.api.db).at(-1);
  expect(last).toMatchObject({ createdOffline: true, completedAt: offline.createdOfflineAt });
});

test('a price that changed meanwhile is named, and holds no sale that is over', async () => {
  const call = await shop.signedIn();
  const [cap, sock] = [await register(call), await register(call, { name: 'Meia' })];
  const items = [cap, sock].map(({ id }) => ({ productId: id, quantity: 1 }));
  // The sale now costs 58_00 + 50_00 = 108_00. With the cap's former price it costs the 100_00
  // that was paid, which is how `repricedItems` finds the product to name.
  await call(`PATCH /products/${cap.id}`, { priceCents: 58_00 });
  const asked = sale(cap, 100_00, { items });
  const { body } = await call('POST /orders', asked);
  expect(body.error.message).toBe(
    'O preço de “Boné” mudou. Os pagamentos somam R$ 100,00, e a venda custa R$ 108,00. ' +
      'O total já foi atualizado.',
  );

  // An explicit price stands for what the device charged, so the total stays 100_00 whatever the
  // catalogue says now.
  const priced = items.map((item) => ({ ...item, unitPriceCents: 50_00 }));
  await sync(call, { ...asked, ...offline, items: priced });
  const last = orders.all(shop.api.db).at(-1);
  expect((await call<Order>(`GET /orders/${last?.id}`)).body).toMatchObject({
    totalCents: 100_00,
    paymentStatus: 'paid',
  });
});

test('a sale that waited cost what was paid, whatever became of coupon and service charge', async () => {
  await setHouseRules(await shop.signedIn(), { surchargeEnabled: true, surchargePercent: 10 });
  const call = await shop.signedIn();
  const cap = await register(call, { priceCents: 100_00 });
  // The cap costs 100_00, or 110_00 with the service charge. Paying 100_00 without a coupon means
  // that the charge was left out. With TREINO10 the charge is 10% of the remaining 90_00, which
  // gives 99_00. For APAGADO the charge stays at 10_00, and the coupon discount is whatever is
  // missing: 110_00 - 85_00 = 25_00.
  for (const [paidCents, couponCode, totals] of [
    [110_00, null, { surchargeCents: 10_00, couponDiscountCents: 0 }],
    [100_00, null, { surchargeCents: 0, couponDiscountCents: 0 }],
    [99_00, 'TREINO10', { surchargeCents: 9_00, couponDiscountCents: 10_00 }],
    [85_00, 'APAGADO', { surchargeCents: 10_00, couponDiscountCents: 25_00 }],
  ] as const) {
    await sync(call, sale(cap, paidCents, { ...offline, couponCode }));
    const last = orders.all(shop.api.db).at(-1);
    expect(last).toMatchObject({ ...totals, totalCents: paidCents });
  }
});

test('credit needs a customer with room on the account', async () => {
  const owner = await shop.signedIn();
  const cap = await register(owner);
  const newCustomer = async (more: object) =>
    (await owner<Customer>('POST /customers', { name: 'Rosa Lima', ...more })).body.id;
  const limited = await newCustomer({ creditLimitCents: 80_00 });
  const cashOnly = await newCustomer({ allowCredit: false });
  const payments = [{ method: 'store_credit', amountCents: 50_00 }];
  // Returns the message of the refusal, or undefined if the sale was booked.
  const buy = async (customerId: string | null) =>
    (await owner('POST /orders', sale(cap, 0, { payments, customerId }))).body.error?.message;

  expect(await buy(null)).toBe('Escolha a cliente do fiado.');
  expect(await buy(cashOnly)).toBe('Rosa Lima não pode comprar fiado.');
  // The first sale uses 50_00 of the limit of 80_00. The 30_00 left can't carry a second one, so
  // these two calls must stay in this order.
  expect(await buy(limited)).toBeUndefined();
  expect(await buy(limited)).toBe('Passa do limite de fiado de Rosa Lima. Disponível: R$ 30,00.');

  // A customer who may not buy on fiado can still spend her credit.
  const credit = { type: 'adjustment', direction: 'credit', amountCents: 50_00 };
  await owner(`POST /customers/${cashOnly}/account`, credit);
  expect(await buy(cashOnly)).toBeUndefined();

  // Without a customer, nobody can owe the amount, so the sale stays unpaid.
  await sync(owner, sale(cap, 0, { payments, ...offline }));
  const last = orders.all(shop.api.db).at(-1);
  expect((await owner<Order>(`GET /orders/${last?.id}`)).body).toMatchObject({
    totalCents: 50_00,
    paymentStatus: 'unpaid',
  });
});

test('where nobody may owe anything, credit is spent to its end and no further', async () => {
  const owner = await shop.signedIn();
  // Without this right the seller can't sell on fiado at the counter, but may still accept credit
  // that the customer has.
  const seller = await shop.signedInWith(
    rolePresets.seller.filter((right) => right !== 'customers.fiado'),
  );
  const cap = await register(owner);
  const { id } = (await owner<Customer>('POST /customers', { name: 'Rosa Lima' })).body;
  const give = (amountCents: number) =>
    owner(`POST /customers/${id}/account`, {
      type: 'adjustment',
      direction: 'credit',
      amountCents,
    });
  // Positive: credit that the customer can spend. Negative: what she owes.
  const balance = async () => (await owner<Customer>(`GET /customers/${id}`)).body.balanceCents;
  const byCredit = { method: 'store_credit', methodId: creditMethod.id, amountCents: 50_00 };
  const bought = () => sale(cap, 0, { customerId: id, payments: [byCredit] });

  // Two devices spend the same credit at once.
  await give(70_00);
  // Either request may win, so the test expects one refusal without saying whose. The winner
  // leaves 70_00 - 50_00 = 20_00, too little for the other.
  const answers = await Promise.all([
    seller<Order>('POST /orders', bought()),
    seller<Order>('POST /orders', bought()),
  ]);
  const refused = answers.map(({ body }) => body.error?.message).filter(Boolean);
  expect(refused).toEqual(['Rosa Lima só tem R$ 20,00 de crédito na loja.']);
  expect(await balance()).toBe(20_00);

  // An offline sale spends more credit than is left. The customer owes the rest, and a repeated request reports it
  // again.
  const late = { ...bought(), ...offline };
  // `late` is built once, so both rounds send the same request. The second finds the order already
  // booked, and the balance drops only once, from 20_00 to -30_00.
  for (const _time of ['first', 'second']) {
    expect(await sync(seller, late)).toMatchObject([{ ok: true, owedCents: 30_00 }]);
  }
  expect(await balance()).toBe(-30_00);
  const last = orders.all(shop.api.db).at(-1);
  expect((await owner<Order>(`GET /orders/${last?.id}`)).body).toMatchObject({
    dueCents: 0,
    payments: [
      { label: 'Crédito na loja', amountCents: 20_00 },
      { method: 'store_credit', label: null, amountCents: 30_00 },
    ],
  });
  // Canceling the sale restores the credit and removes the debt.
  await owner(`POST /orders/${last?.id}/cancel`, {});
  expect(await balance()).toBe(20_00);
  // Brings the balance to zero for the next part: 20_00 - 50_00 + 30_00.
  await sync(seller, { ...bought(), ...offline });
  await give(30_00);

  // Fiado uses up the credit first. The rest becomes a second payment, named “Fiado”.
  await give(20_00);
  const onAccount = { ...byCredit, methodId: 'fiado' };
  const onFiado = sale(cap, 0, { customerId: id, payments: [onAccount] });
  expect((await seller('POST /orders', onFiado)).body.error?.message).toBe(
    'Você não tem permissão para vender fiado.',
  );
  // Switches all default methods together, so the refusal below comes from the store's settings
  // and not from the owner's rights.
  const accept = (enabled: boolean) => {
    const methods = defaultPaymentMethods.map((method) => ({ ...method, enabled }));
    return owner('PATCH /company/settings/payment', { methods });
  };
  await accept(false);
  expect((await owner('POST /orders', onFiado)).body.error?.message).toBe(
    'Esta loja não vende fiado.',
  );
  await accept(true);
  expect((await owner<Order>('POST /orders', onFiado)).body.payments).toMatchObject([
    { label: 'Crédito na loja', amountCents: 20_00 },
    { label: 'Fiado', amountCents: 30_00 },
  ]);
  // The balance was 20_00, and the whole 50_00 went through the account, as credit and debt
  // together.
  expect(await balance()).toBe(-30_00);

  // The same holds for an offline sale, whose device didn't know about the credit.
  await give(50_00);
  // The seller still lacks the right to sell on fiado, which no longer matters for a sale that is
  // over. The balance goes from 20_00 to -30_00 again.
  await sync(seller, { ...sale(cap, 0, { customerId: id, payments: [onAccount] }), ...offline });
  expect(orders.all(shop.api.db).at(-1)?.payments).toMatchObject([
    { label: 'Crédito na loja', amountCents: 20_00 },
    { label: 'Fiado', amountCents: 30_00 },
  ]);

  // A payment with credit uses the credit before fiado does, whatever their order.
  await give(50_00);
  // Fiado comes first on purpose. Booked in this order, it would use up the 20_00 of credit itself
  // and leave nothing for the second payment.
  const mixed = [
    { ...onAccount, amountCents: 30_00 },
    { ...byCredit, amountCents: 20_00 },
  ];
  const onBoth = sale(cap, 0, { customerId: id, payments: mixed });
  expect((await owner<Order>('POST /orders', onBoth)).body).toMatchObject({
    dueCents: 0,
    payments: [
      { label: 'Crédito na loja', amountCents: 20_00 },
      { label: 'Fiado', amountCents: 30_00 },
    ],
  });
});
