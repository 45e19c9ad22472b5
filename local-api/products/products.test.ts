import type { PagedList, ProductCategory, ProductListItem } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';
import { products } from './products.ts';

const shop = testShop();

async function find(query: string, email?: string): Promise<PagedList<ProductListItem>> {
  const call = await shop.signedIn(email);
  return (await call<PagedList<ProductListItem>>(`GET /products?${query}`)).body;
}

const namesOf = ({ items }: PagedList<ProductListItem>) => items.map(({ name }) => name);

test.each([
  { by: 'words in any order, without accents', q: 'PRETO tenis', found: ['Tênis leve preto'] },
  { by: 'code', q: '0010', found: ['Top faixa sem bojo'] },
  { by: 'the SKU of a variant', q: '0010-m', found: ['Top faixa sem bojo'] },
  { by: 'barcode', q: '2000000010007', found: ['Top faixa sem bojo'] },
  { by: 'tag', q: 'protecao solar', found: ['Camiseta manga longa UV'] },
  { by: 'nothing', q: 'guarda-chuva', found: [] },
])('a product is found by $by', async ({ q, found }) => {
  expect(namesOf(await find(`q=${encodeURIComponent(q)}`))).toEqual(found);
});

test.each([
  { query: 'stock=low', found: ['Corda de pular com rolamento'] },
  { query: 'stock=out', found: ['Top faixa sem bojo'] },
  { query: 'stock=unmanaged&sort=price_asc', found: ['Serviço de costura', 'Vale-presente'] },
  { query: 'missing=cost', found: ['Serviço de costura', 'Toalha esportiva', 'Vale-presente'] },
  {
    query: 'q=legging&featured=true',
    found: ['Legging cintura alta preta', 'Legging com bolso verde-musgo'],
  },
  // Products are sorted by their promotional price.
  {
    query: 'q=legging&sort=price_desc&pageSize=2',
    found: ['Legging canelada sem costura', 'Legging cintura alta preta'],
  },
  // Products without stock control don't come first, though their stock is 0.
  { query: 'sort=stock_asc&pageSize=1', found: ['Top faixa sem bojo'] },
  { query: 'sort=best_sellers&pageSize=1', found: ['Legging cintura alta preta'] },
])('$query', async ({ query, found }) => {
  expect(namesOf(await find(query))).toEqual(found);
});

test('who may not see costs gets none', async () => {
  const query = 'q=vestido';
  expect((await find(query)).items[0]?.costCents).toBeGreaterThan(0);
  const { items, total } = await find(query, 'vendas@loja.example');
  expect(items.map(({ costCents }) => costCents)).toEqual(Array(total).fill(null));
});

test('a deleted product is neither listed nor counted', async () => {
  const call = await shop.signedIn();
  const countOf = async () =>
    (await call<ProductCategory[]>('GET /categories')).body.find(({ name }) => name === 'Shorts')
      ?.productsCount;
  const before = await countOf();
  const [shorts] = (await find('q=shorts saia')).items;
  products.change(shop.api.db, shorts?.id ?? '', { deletedAt: new Date().toISOString() });
  expect(await countOf()).toBe((before ?? 0) - 1);
  expect((await find('q=shorts saia')).total).toBe(0);
});
