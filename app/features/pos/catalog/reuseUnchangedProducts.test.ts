import { expect, test } from 'vitest';
import { legging } from '../testing/counter.ts';
import { reuseUnchangedProducts } from './reuseUnchangedProducts.ts';

const size = { name: 'M', sku: null, barcode: null, priceCents: null, stock: 2 };
const shirt = { ...legging, id: 'shirt', variants: [{ ...size, id: 'm' }] };
const pop = { ...legging, id: 'pop', optionNames: ['Sabores'] };

test('a refresh replaces only the products that changed', () => {
  const before = [legging, shirt, pop];
  expect(reuseUnchangedProducts(before, structuredClone(before))).toBe(before);

  const sold = { ...shirt, variants: [{ ...size, id: 'm', stock: 1 }] };
  const renamed = { ...pop, optionNames: ['Sabor'] };
  const after = reuseUnchangedProducts(before, structuredClone([sold, legging, renamed]));
  expect(after).toEqual([sold, legging, renamed]);
  expect(after[1]).toBe(legging);
});
