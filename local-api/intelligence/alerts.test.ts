import {
  addDays,
  type DashboardSummary,
  type IntelligenceAlert,
  type Product,
  todayInZone,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';

const shop = testShop();

test('one size that is short is news, and each alert opens what it counts', async () => {
  const call = await shop.newShop();
  const atFirst = (await call<{ items: IntelligenceAlert[] }>('GET /intelligence/alerts')).body;
  expect(atFirst.items).toMatchObject([{ id: 'setup_pending', items: { length: 2 } }]);

  const dress = { name: 'Vestido', priceCents: 90_00, manageStock: true, minStock: 3 };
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
