/*
 * Checks which fact stockSubtitle prefers: variant and shortage come first, then switched-off
 * stock control, then the minimum, and "Em estoque" last. Each row changes only the fields it
 * names on a shared in-stock item.
 */
import type { StockItem } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { stockSubtitle } from './stockLines.ts';

const counted = {
  status: 'in_stock',
  variantName: null,
  manageStock: true,
  minStock: null,
} as const;

test.each<[Partial<StockItem>, string]>([
  [{ variantName: 'P / Preta', status: 'low' }, 'P / Preta · Estoque baixo'],
  [{ variantName: 'P / Preta' }, 'P / Preta'],
  [{ status: 'out' }, 'Esgotado'],
  [{}, 'Em estoque'],
  [{ minStock: 2.5 }, 'Mínimo 2,5'],
  [{ manageStock: false, status: 'unmanaged' }, 'Sem controle de estoque'],
])('%o reads "%s"', (changes, subtitle) => {
  expect(stockSubtitle({ ...counted, ...changes })).toBe(subtitle);
});
