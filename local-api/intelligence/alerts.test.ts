/*
 * Puts sales, purchases and bills through the API of a test shop and compares the alerts that come
 * back, down to their titles, texts and links. Both tests begin with newShop, because the expected
 * counts hold only for a store without other products or sales. The first follows the out_of_stock
 * alert while purchases are added and redated, so each expectation builds on the stock and orders
 * left by the lines before. The second checks the whole list, including its order.
 */
import {
  addDays,
  type DashboardSummary,
  type IntelligenceAlert,
  type Product,
  type Purchase,
  todayInZone,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';

const shop = testShop();

test('what is on order is not ordered again, unless it is more than 60 days late', async () => {
  const call = await shop.newShop();
  // Selling without stock takes the first variant below zero: 3 sold from 0 leaves -3, while other
  // sizes stay at 0. Without sizes, variantId is undefined and the sale is of the product itself.
  const sellOut = async (name: string, quantity: number, sizes: string[]) => {
    const variants = sizes.map((size) => ({ name: size, stock: 0 }));
    const product = { name, priceCents: 10_00, manageStock: true, variants };
    const { body } = await call<Product>('POST /products', product);
    const sold = { productId: body.id, variantId: body.variants[0]?.id, quantity };
    const payments = [{ method: 'pix', amountCents: quantity * 10_00 }];
    await call('POST /orders', { items: [sold], payments });
    return body;
  };
  const order = async ({ id: productId, name, variants }: Product, size = 0, quantity = 20) => {
    const variantId = variants[size]?.id ?? null;
    const line = { productId, variantId, description: name, quantity, unitCostCents: 5_00 };
    const { id } = (await call<Purchase>('POST /purchases', { items: [line] })).body;
    await call(`POST /purchases/${id}/confirm`);
    return id;
  };
  // If the alert is missing, both values are undefined, so the comparison fails with a readable
  // difference.
  const advice = async () => {
    const { body } = await call<{ items: IntelligenceAlert[] }>('GET /intelligence/alerts');
    const { title, body: text } = body.items.find(({ id }) => id === 'out_of_stock') ?? {};
    return [title, text];
  };

  const skirt = await sellOut('Saia', 3, []);
  expect(await advice()).toEqual(['Saia acabou', 'Reponha para não perder vendas.']);
  // Two more pieces aren't enough, because three were sold without stock.
  await order(skirt, 0, 2);
  expect(await advice()).toEqual(['Saia acabou', 'Reponha para não perder vendas.']);
  const skirtOrder = await order(skirt);
  expect(await advice()).toEqual(['Saia acabou', 'A reposição já está a caminho.']);

  const today = todayInZone('America/Sao_Paulo');
  // Tests the limit from both sides: 61 days late is given up, 60 still counts. The later of the
  // two dates decides, so an order of 200 days ago that was expected 60 days ago is still coming.
  // The small order of 2 isn't redated, but alone it leaves -3 + 2 = -1.
  for (const { ordered, expected, isComing } of [
    { ordered: 61, expected: null, isComing: false },
    { ordered: 200, expected: 61, isComing: false },
    { ordered: 200, expected: 60, isComing: true },
    { ordered: 60, expected: null, isComing: true },
  ]) {
    // A null clears the expected date set by the row before, so that the issue date alone decides.
    await call(`PATCH /purchases/${skirtOrder}`, {
      issueDate: addDays(today, -ordered),
      expectedDate: expected && addDays(today, -expected),
    });
    const text = isComing ? 'A reposição já está a caminho.' : 'Reponha para não perder vendas.';
    expect(await advice(), `ordered ${ordered} days ago`).toEqual(['Saia acabou', text]);
  }

  const dress = await sellOut('Vestido', 2, ['P', 'M']);
  await sellOut('Faixa', 1, []);
  await order(dress, 0);
  const title = '3 produtos com peças esgotadas';
  // Saia sold best but has enough on order, so Vestido is next: P has 20 coming, M still has 0.
  // The title stays at 3 because it counts by stock, whatever is on order.
  expect(await advice()).toEqual([title, 'Reponha primeiro Vestido.']);
  await order(dress, 1);
  expect(await advice()).toEqual([title, 'Reponha primeiro Faixa.']);
});

test('one size that is short is news, and each alert opens what it counts', async () => {
  const call = await shop.newShop();
  const atFirst = (await call<{ items: IntelligenceAlert[] }>('GET /intelligence/alerts')).body;
  expect(atFirst.items).toMatchObject([{ id: 'setup_pending', items: { length: 2 } }]);

  const dress = { name: 'Vestido', priceCents: 90_00, manageStock: true, minStock: 3 };
  // After the sale, P has 0 and M has 2 of the required 3, although 11 pieces remain in total. So
  // the dress causes both stock alerts.
  const variants = [
    { name: 'P', stock: 1 },
    { name: 'M', stock: 2 },
    { name: 'G', stock: 9 },
  ];
  const { id: productId, variants: sizes } = (
    await call<Product>('POST /products', { ...dress, variants })
  ).body;
  await call('POST /orders', {
    items: [{ productId, variantId: sizes[0]?.id, quantity: 1 }],
    payments: [{ method: 'pix', amountCents: 90_00 }],
  });
  // This product was never sold, so it causes no stock alert.
  await call('POST /products', { name: 'Faixa', priceCents: 10_00, manageStock: true });

  const today = todayInZone('America/Sao_Paulo');
  const tomorrow = addDays(today, 1);
  // Only tomorrow's bill is counted. The other one is due just after the period of the alert.
  for (const dueDate of [tomorrow, addDays(today, 2)]) {
    const bill = { type: 'expense', description: 'Luz', amountCents: 80_00, dueDate };
    expect((await call('POST /finance/entries', bill)).status).toBeLessThan(300);
  }

  const { items } = (await call<{ items: IntelligenceAlert[] }>('GET /intelligence/alerts')).body;
  expect(items.map(({ title, link }) => [title, link])).toEqual([
    ['1 produto com peças esgotadas', '/produtos?aba=estoque&situacao=out'],
    [
      '1 conta vence até amanhã',
      `/financas/lancamentos?tipo=despesa&situacao=abertas&de=${today}&ate=${tomorrow}`,
    ],
    ['1 produto com estoque baixo', '/produtos?aba=estoque&situacao=low'],
    ['2 produtos sem foto no catálogo', '/produtos?filtro=sem-foto'],
  ]);
  // The home page uses this count when it can't load the alerts.
  const { lowStockCount } = (await call<DashboardSummary>('GET /reports/dashboard')).body;
  expect(lowStockCount).toBe(1);
});
