import type { IntelligenceHighlights, Product, SessionRecord } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { members } from '../accounts/members.ts';
import { moveStock } from '../products/stock.ts';
import { testShop } from '../testing/testShop.ts';

const shop = testShop();

test('the findings of a small shop are true, and costs are for those who may see them', async () => {
  const call = shop.device();
  await call('POST /auth/signup', {
    name: 'Bia',
    email: 'destaques@loja.example',
    password: 'senha-comprida',
    storeName: 'Loja da Bia',
    acceptTerms: true,
  });
  const read = async () =>
    (await call<IntelligenceHighlights>('GET /intelligence/highlights')).body.items;
  expect(await read()).toEqual([]);

  const add = async (name: string, priceCents: number, costCents: number, more = {}) =>
    (await call<Product>('POST /products', { name, priceCents, costCents, ...more })).body;
  const counted = { manageStock: true };
  const legging = await add('Legging', 100_00, 40_00, { ...counted, initialStock: 12 });
  const top = await add('Top', 80_00, 20_00);
  const socks = await add('Meia', 10_00, 8_00);
  const bag = await add('Bolsa', 120_00, 60_00, counted);
  const createdAt = new Date(Date.now() - 100 * 86_400_000).toISOString();
  moveStock(shop.api, { productId: bag.id, type: 'initial', quantity: 5, createdAt });

  const sell = async (...sold: [Product, number][]) => {
    const items = sold.map(([{ id: productId }, quantity]) => ({ productId, quantity }));
    const amountCents = sold.reduce((sum, [{ priceCents }, qty]) => sum + priceCents * qty, 0);
    await call('POST /orders', { items, payments: [{ method: 'cash', amountCents }] });
  };
  for (let round = 0; round < 5; round++) {
    await sell([legging, 2], [top, 1]);
    await sell([socks, 5]);
  }
  await sell([top, 1]);

  const texts = async () => (await read()).map(({ kind, text }) => [kind, text]);
  const pair = '100% de quem leva Legging leva também Top.';
  expect(await texts()).toEqual([
    ['stockout', 'Legging acaba hoje. Restam 2 peças.'],
    ['idle_capital', 'R$ 300,00 estão em 5 peças sem venda há 60 dias.'],
    ['pair', pair],
    ['star', 'Legging deu R$ 600,00 de lucro em 30 dias, com 10 peças.'],
    ['hidden_gem', 'Top deixa 75% de margem, mas só vendeu 6 peças em 30 dias.'],
  ]);

  const { user } = (await call<SessionRecord>('GET /auth/me')).body;
  const [member] = members.all(shop.api.db).filter(({ userId }) => userId === user.id);
  members.change(shop.api.db, member?.id ?? '', { permissions: ['intelligence.view'] });
  expect(await texts()).toEqual([
    ['stockout', 'Legging acaba hoje. Restam 2 peças.'],
    ['idle_capital', '5 peças sem venda há 60 dias valem R$ 600,00 pelo preço de venda.'],
    ['pair', pair],
    ['star', 'Legging vendeu R$ 1.000,00 em 30 dias, com 10 peças.'],
    ['hidden_gem', 'Top sai por R$ 80,00, mas só vendeu 6 peças em 30 dias.'],
  ]);
});
