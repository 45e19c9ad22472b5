import {
  type AiSummary,
  addDays,
  type IntelligenceHighlights,
  type Order,
  type PagedList,
  type PermissionKey,
  type Product,
  type SessionRecord,
  todayInZone,
} from '@torvi/contracts';
import { expect, onTestFinished, test, vi } from 'vitest';
import { members } from '../accounts/members.ts';
import { moveStock } from '../products/stock.ts';
import { soldOrders } from '../reports/soldOrders.ts';
import { type Device, daysAgo, testShop } from '../testing/testShop.ts';

const shop = testShop();

/**
 * Creates products and sales: leggings sell well with a high margin, socks with a low one; tops have a high margin but
 * few sales; bags and cheese aren't sold.
 */
async function fillShop(call: Device) {
  const add = async (name: string, priceCents: number, costCents: number, more = {}) =>
    (await call<Product>('POST /products', { name, priceCents, costCents, ...more })).body;
  const counted = { manageStock: true };
  const legging = await add('Legging', 100_00, 40_00, { ...counted, initialStock: 12 });
  const top = await add('Top', 80_00, 20_00);
  const socks = await add('Meia', 10_00, 8_00);
  const bag = await add('Bolsa', 120_00, 60_00, counted);
  const cheese = await add('Queijo', 10_00, 5_00, { ...counted, unit: 'kg' });
  const createdAt = daysAgo(100);
  moveStock(shop.api, { productId: bag.id, type: 'initial', quantity: 5, createdAt });
  moveStock(shop.api, { productId: cheese.id, type: 'initial', quantity: 2.4, createdAt });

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
}

/** Reduces the signed-in user's permissions to the given ones. */
async function leaveRights(call: Device, permissions: PermissionKey[]) {
  const { user } = (await call<SessionRecord>('GET /auth/me')).body;
  const [member] = members.all(shop.api.db).filter(({ userId }) => userId === user.id);
  members.change(shop.api.db, member?.id ?? '', { role: 'custom', permissions });
}

test('highlights are true, and costs are for those who may see them', async () => {
  const call = await shop.newShop();
  const read = async () => {
    const { items } = (await call<IntelligenceHighlights>('GET /intelligence/highlights')).body;
    return items.map(({ kind, text }) => [kind, text]);
  };
  expect(await read()).toEqual([]);

  await fillShop(call);
  const pair = '100% de quem leva Legging leva também Top.';
  expect(await read()).toEqual([
    ['stockout', 'Legging acaba amanhã. Restam 2 peças.'],
    ['idle_capital', 'R$ 312,00 estão em 6 peças sem venda há 60 dias.'],
    ['pair', pair],
    ['star', 'Legging deu R$ 600,00 de lucro em 30 dias, com 10 peças.'],
    ['hidden_gem', 'Top deixa 75% de margem, mas só vendeu 6 peças em 30 dias.'],
  ]);

  await leaveRights(call, ['intelligence.view']);
  expect(await read()).toEqual([
    ['stockout', 'Legging acaba amanhã. Restam 2 peças.'],
    ['idle_capital', '6 peças sem venda há 60 dias valem R$ 624,00 pelo preço de venda.'],
    ['pair', pair],
    ['star', 'Legging vendeu R$ 1.000,00 em 30 dias, com 10 peças.'],
    ['hidden_gem', 'Top sai por R$ 80,00, mas só vendeu 6 peças em 30 dias.'],
  ]);
});

test('slowly calculated highlights are kept for a minute, but not the permission to see costs', async () => {
  const call = await shop.newShop();
  await fillShop(call);
  const read = async () => {
    const { body } = await call<IntelligenceHighlights>('GET /intelligence/highlights');
    const { mayBeOutdated = false, items } = body;
    return { mayBeOutdated, texts: items.map(({ text }) => text).join(' ') };
  };
  let clock = 0;
  const slowClock = vi.spyOn(performance, 'now').mockImplementation(() => (clock += 300));
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => {
    slowClock.mockRestore();
    vi.useRealTimers();
  });

  const first = await read();
  expect(first).toMatchObject({ mayBeOutdated: false });
  expect(first.texts).toContain('Legging acaba amanhã');
  const { items } = (await call<PagedList<Product>>('GET /products?q=legging')).body;
  moveStock(shop.api, { productId: items[0]?.id ?? '', type: 'entry', quantity: 500 });
  expect(await read()).toEqual({ ...first, mayBeOutdated: true });

  await call('POST /intelligence/refresh');
  const second = await read();
  expect(second).toMatchObject({ mayBeOutdated: false });
  expect(second.texts).not.toContain('acaba amanhã');
  expect(second.texts).toContain('de lucro');
  await leaveRights(call, ['intelligence.view']);
  const third = await read();
  expect(third).toMatchObject({ mayBeOutdated: true });
  expect(third.texts).not.toContain('de lucro');

  vi.advanceTimersByTime(60_000);
  expect(await read()).toMatchObject({ mayBeOutdated: false });
});

test('a product that sells more and more, but at a loss, is told as a loss and never praised', async () => {
  const call = await shop.newShop();
  const dress = { name: 'Vestido', priceCents: 50_00, costCents: 60_00 };
  const { id: productId } = (await call<Product>('POST /products', dress)).body;
  for (const days of [70, 40, 6, 5, 4, 3, 2]) {
    const quantity = days < 30 ? 2 : 1;
    const payments = [{ method: 'cash', amountCents: quantity * 50_00 }];
    const sale = { items: [{ productId, quantity }], payments };
    const { id } = (await call<Order>('POST /orders', sale)).body;
    soldOrders.change(shop.api.db, id, { soldAt: daysAgo(days) });
  }

  const highlights = async () =>
    (await call<IntelligenceHighlights>('GET /intelligence/highlights')).body.items;
  const text = 'Vestido vendeu 10 peças e deu R$ 100,00 de prejuízo em 30 dias.';
  expect(await highlights()).toMatchObject([{ kind: 'loss', text }]);
  await leaveRights(call, ['intelligence.view']);
  expect(await highlights()).toEqual([]);
});

test.each([
  { meanwhile: 'nothing changed', change: {}, isAdvised: true },
  { meanwhile: 'the price was raised as advised', change: { priceCents: 10_90 }, isAdvised: false },
  { meanwhile: 'a promotion began', change: { promoPriceCents: 9_90 }, isAdvised: false },
  { meanwhile: 'it was taken off sale', change: { isActive: false }, isAdvised: false },
])(
  'a higher price for socks is advised if $meanwhile: $isAdvised',
  async ({ change, isAdvised }) => {
    const call = await shop.newShop();
    await fillShop(call);
    const { items } = (await call<PagedList<Product>>('GET /products?q=meia')).body;
    await call(`PATCH /products/${items[0]?.id}`, change);
    const { summary } = (await call<AiSummary>('POST /intelligence/ai-summary')).body;
    const titles = summary?.recommendations.map(({ title }) => title);
    expect(titles?.includes('Suba o preço de Meia')).toBe(isAdvised);
  },
);

test('a higher price is advised with an amount only if all active sizes cost the same', async () => {
  const call = await shop.newShop();
  await fillShop(call);
  const { items } = (await call<PagedList<Product>>('GET /products?q=meia')).body;
  const adviceFor = async (priceCents: number, ...variants: object[]) => {
    const named = variants.map((variant, index) => ({ name: `${index}`, ...variant }));
    await call(`PATCH /products/${items[0]?.id}`, { priceCents, variants: named });
    const { summary } = (await call<AiSummary>('POST /intelligence/ai-summary')).body;
    return summary?.recommendations.find(({ title }) => title === 'Suba o preço de Meia')?.action;
  };

  const inactive = { priceCents: 9_00, isActive: false };
  expect(await adviceFor(10_00, {}, { priceCents: 10_00 }, inactive)).toBe(
    'teste R$ 10,90 por duas semanas.',
  );
  const withoutAmount = 'suba aos poucos, ou ofereça em kits com peças mais caras.';
  expect(await adviceFor(10_00, {}, { priceCents: 9_00 })).toBe(withoutAmount);
  expect(await adviceFor(5_00, { priceCents: 10_00 }, { priceCents: 10_00 })).toBe(withoutAmount);
});

test('the team shares one summary, and each member reads what she may know', async () => {
  const call = await shop.newShop();
  const generate = () => call<AiSummary>('POST /intelligence/ai-summary');
  const read = async () => (await call<AiSummary>('GET /intelligence/ai-summary')).body;
  expect(await read()).toEqual({ available: true, message: null, summary: null });
  expect(await generate()).toMatchObject({
    status: 422,
    body: { error: { code: 'UNPROCESSABLE' } },
  });

  await fillShop(call);
  const dueDate = addDays(todayInZone('America/Sao_Paulo'), -3);
  const bill = { type: 'expense', description: 'Aluguel', amountCents: 2_300_00, dueDate };
  await call('POST /finance/entries', bill);
  const told = ({ summary }: AiSummary) =>
    summary?.recommendations.map(({ priority, title, why }) => [priority, title, why]);
  const restock = [1, 'Reponha Legging', 'vendeu 10 peças em 30 dias e restam 2 peças.'];
  const { body } = await generate();
  expect(told(body)).toEqual([
    restock,
    [1, 'Pague a conta vencida', '1 conta vencida soma R$ 2.300,00.'],
    [
      2,
      'Suba o preço de Meia',
      'vendeu 25 peças em 30 dias, com margem de 20%, abaixo da média da loja.',
    ],
    [2, 'Transforme peças paradas em dinheiro', 'R$ 312,00 estão em 6 peças sem venda há 60 dias.'],
    [3, 'Dê mais destaque a Top', 'a margem é de 75%, mas só saíram 6 peças em 30 dias.'],
  ]);
  expect(body.summary?.recommendations[2]?.action).toBe('teste R$ 10,90 por duas semanas.');
  expect(await read()).toEqual(body);

  await leaveRights(call, ['intelligence.view']);
  expect(told(await read())).toEqual([
    restock,
    [2, 'Suba o preço de Meia', 'vendeu 25 peças em 30 dias e está entre os que mais saem.'],
    [
      2,
      'Transforme peças paradas em dinheiro',
      '6 peças sem venda há 60 dias valem R$ 624,00 pelo preço de venda.',
    ],
    [3, 'Dê mais destaque a Top', 'só saíram 6 peças em 30 dias, e a peça merece ser vista.'],
    [3, 'Ofereça Top a quem leva Legging', '100% de quem leva uma peça leva também a outra.'],
  ]);

  expect(await generate()).toMatchObject({ status: 200 });
  expect(await generate()).toMatchObject({ status: 200 });
  expect(await generate()).toMatchObject({
    status: 429,
    body: { error: { code: 'RATE_LIMITED' } },
  });

  shop.api.control.services.ai = false;
  expect(await generate()).toMatchObject({ status: 503 });
  const { available, message, summary } = await read();
  expect(available).toBe(false);
  expect(message).toContain('fora do ar');
  expect(summary).not.toBeNull();
  shop.api.control.services.ai = true;
});
