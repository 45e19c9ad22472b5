import type {
  Customer,
  Order,
  OrderListItem,
  PagedList,
  Product,
  SalesSummary,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';

const shop = testShop();

test('each view of the orders holds what its screen is for', async () => {
  const call = await shop.signedIn();
  const { id: customerId } = (await call<Customer>('POST /customers', { name: 'Zuleica Braga' }))
    .body;
  const book = async (name: string, more: object = {}) => {
    const items = [{ name, quantity: 1, unitPriceCents: 40_00 }];
    return (await call<Order>('POST /orders', { customerId, items, ...more })).body;
  };
  const paid = { payments: [{ method: 'pix', amountCents: 40_00 }] };
  const sale = await book('Boné azul', paid);
  const canceled = await book('Boné verde', paid);
  await call(`POST /orders/${canceled.id}/cancel`, {});
  const order = await book('Meia', {
    complete: false,
    deliveryType: 'pickup',
    notes: 'Busca na véspera, às 16h',
  });
  const lent = await book('Saia', { conditional: {} });

  const find = async (query: string) => {
    const path = `GET /orders?customerId=${customerId}&${query}`;
    const { body } = await call<PagedList<OrderListItem> & { summary?: object }>(path);
    return { ids: body.items.map(({ id }) => id), summary: body.summary };
  };
  expect((await find('view=orders')).ids).toEqual([order.id]);
  expect((await find('view=conditional&status=open')).ids).toEqual([lent.id]);
  expect(await find('view=sales')).toEqual({
    ids: [canceled.id, sale.id],
    summary: {
      salesCount: 1,
      totalCents: 40_00,
      hasOtherMethods: false,
      hasSiteSales: false,
      hasSalesForColleagues: false,
    },
  });
  expect((await find('q=bone+zuleica')).ids).toEqual([canceled.id, sale.id]);
  expect((await find('q=vespera+meia')).ids).toEqual([order.id]);
  expect((await find(`q=%23${order.number}`)).ids).toEqual([order.id]);
  expect((await find('paymentMethod=pix&view=sales')).ids).toEqual([sale.id]);
  expect((await find('payment=due&delivery=pickup')).ids).toEqual([order.id]);
  expect((await find('from=2001-01-01&to=2001-01-02')).ids).toEqual([]);
  expect((await call('GET /orders?from=ontem')).status).toBe(422);
});

test('a size is found as a whole word, and not within the name of other goods', async () => {
  const call = await shop.signedIn();
  const top = await call<Product>('POST /products', {
    name: 'Xale azul',
    priceCents: 40_00,
    options: [{ name: 'Tamanho', values: ['PP', 'GG'] }],
    variants: ['PP', 'GG'].map((size) => ({ name: size, options: { Tamanho: size } })),
  });
  const [small, large] = await Promise.all(
    top.body.variants.map(async ({ id: variantId }) => {
      const xale = { productId: top.body.id, variantId, name: 'Xale azul' };
      const items = [xale, { name: 'Legging' }].map((item) => ({
        ...item,
        quantity: 1,
        unitPriceCents: 40_00,
      }));
      const payments = [{ method: 'pix', amountCents: 80_00 }];
      return (await call<Order>('POST /orders', { items, payments })).body.id;
    }),
  );
  const find = async (typed: string) => {
    const { body } = await call<PagedList<OrderListItem>>(`GET /orders?view=sales&q=${typed}`);
    return body.items.map(({ id }) => id).sort();
  };
  expect(await find('xale+azul+gg')).toEqual([large]);
  expect(await find('xale+azul+pp')).toEqual([small]);
  expect(await find('xale+az')).toEqual([small, large].sort());
});

test('the history tells what its total includes besides own sales and the chosen payment method', async () => {
  const owner = await shop.signedIn();
  const seller = await shop.signedIn('vendas@loja.example');
  const { id: customerId } = (await owner<Customer>('POST /customers', { name: 'Zilda Reis' }))
    .body;
  const { user: colleague } = (await owner<{ user: { id: string } }>('GET /auth/me')).body;
  const sell = (more: object) =>
    seller('POST /orders', {
      customerId,
      items: [{ name: 'Saia', quantity: 1, unitPriceCents: 40_00 }],
      payments: [{ method: 'pix', amountCents: 40_00 }],
      ...more,
    });
  const included = async (call: typeof owner, query = `customerId=${customerId}`) => {
    const path = `GET /orders?view=sales&${query}`;
    const { summary } = (await call<{ summary: SalesSummary }>(path)).body;
    return Object.entries(summary).flatMap(([name, value]) => (value === true ? name : []));
  };
  const byPix = `customerId=${customerId}&paymentMethod=pix`;
  await sell({});
  expect(await included(seller, byPix)).toEqual([]);

  const payments = ['pix', 'cash'].map((method) => ({ method, amountCents: 20_00 }));
  await sell({ sellerId: colleague.id, payments });
  expect(await included(seller, byPix)).toEqual(['hasOtherMethods', 'hasSalesForColleagues']);
  expect(await included(seller)).toEqual(['hasSalesForColleagues']);
  expect(await included(owner, byPix)).toEqual(['hasOtherMethods']);
  expect(await included(seller, 'source=catalog')).toEqual(['hasSiteSales']);
});
