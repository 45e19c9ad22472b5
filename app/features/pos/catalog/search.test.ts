import type { PosProduct } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { filterPosProducts, findProductByCode } from './search.ts';

function product(id: string, name: string, rest: Partial<PosProduct> = {}): PosProduct {
  return {
    id,
    name,
    code: null,
    barcode: null,
    priceCents: 10_00,
    promoPriceCents: null,
    unit: 'un',
    categoryId: null,
    isFeatured: false,
    manageStock: false,
    stock: 0,
    thumbUrl: null,
    variants: [],
    ...rest,
  };
}

const size = { name: 'M', priceCents: null, stock: 0 };
const products = [
  product('basic', 'Camisa  Básica', { categoryId: 'tops', code: 'ABC-12', barcode: '789' }),
  product('polo', 'Camisa Polo Básica', {
    categoryId: 'tops',
    variants: [
      { ...size, id: 'm', sku: '789', barcode: '555', isActive: false },
      { ...size, id: 'p', sku: 'P', barcode: '666' },
      { ...size, id: 'g', sku: 'G', barcode: '666' },
    ],
  }),
  product('big', 'CAMISÃO', { isFeatured: true, barcode: '38000138416', code: '0010' }),
];

test.each([
  { q: '  ', category: 'all', found: ['basic', 'polo', 'big'] },
  { q: 'camisa', category: 'all', found: ['basic', 'polo', 'big'] },
  { q: 'Camisa básica ', category: 'all', found: ['basic'] },
  { q: 'abc-12', category: 'all', found: ['basic'] },
  { q: '555', category: 'all', found: ['polo'] },
  { q: '55', category: 'all', found: [] },
  { q: 'camisa', category: 'featured', found: ['big'] },
  { q: '', category: 'tops', found: ['basic', 'polo'] },
])('"$q" in $category finds $found', ({ q, category, found }) => {
  expect(filterPosProducts(products, { q, category }).map(({ id }) => id)).toEqual(found);
});

test.each([
  { code: 'abc-12 ', match: ['basic', null] },
  { code: '789', match: ['basic', null] },
  { code: '555', match: ['polo', 'm'] },
  // Several sizes share this code, so the cashier has to choose one.
  { code: '666', match: ['polo', null] },
  // Scanners send leading zeros, which spreadsheets remove from stored codes. In short codes, leading zeros matter.
  { code: '0038000138416', match: ['big', null] },
  { code: '10', match: undefined },
  { code: 'camisa', match: undefined },
  { code: ' ', match: undefined },
])('the code "$code" stands for $match', ({ code, match }) => {
  const found = findProductByCode(products, code);
  expect(found && [found.product.id, found.variantId]).toEqual(match);
});
