import type { Customer, PagedList } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';

const shop = testShop();

test.each([
  { q: 'celia', found: ['Célia Barros'] },
  { q: 'leal joao', found: ['João Pedro Leal'] },
  { q: '(11) 98000-0000', found: ['Ana Beatriz Lopes'] },
  { q: 'bruna2@', found: [] },
  { q: 'antonio1@cliente', found: ['Antônio Meireles'] },
])('"$q" finds $found', async ({ q, found }) => {
  const call = await shop.signedIn();
  const { body } = await call<PagedList<Customer>>(`GET /customers?q=${encodeURIComponent(q)}`);
  expect(body.items.map(({ name }) => name)).toEqual(found);
});
