/*
 * Checks the exact text that `saleAnnouncement` gives for the step from one fixed sale to a
 * changed one. Each row lists only what differs; the rest is taken from `before` and so counts as
 * unchanged. An empty `told` means that nothing is announced.
 */
import { expect, test } from 'vitest';
import type { CartLine } from '../cart/sale.ts';
import { type AnnouncedSale, saleAnnouncement } from './saleAnnouncement.ts';

/**
 * The name is also the key: `line('Top', 2)` is the known line with a new quantity, whereas
 * `line('Legging', 2)` is a new line.
 */
const line = (name: string, quantity: number, more: Partial<CartLine> = {}): CartLine => ({
  key: name,
  productId: name,
  variantId: null,
  name,
  variantName: null,
  thumbUrl: null,
  unit: 'un',
  quantity,
  listPriceCents: 10_00,
  defaultPriceCents: 10_00,
  unitPriceCents: 10_00,
  categoryId: null,
  manageStock: false,
  stock: null,
  notes: null,
  ...more,
});
const ana = { id: 'ana', name: 'Ana Souza', phone: null, balanceCents: 0 };
const top = line('Top', 1);
const before: AnnouncedSale = { lines: [top], customer: null, totalCents: 10_00 };

// The row with `stepped` has the same sale as "one more of what was there", but the line with that
// key is left out, so only the total remains. Taking out the last line changes the total too, yet
// an empty sale announces none.
test.each<{ what: string; now: Partial<AnnouncedSale>; stepped?: string; told: string }>([
  { what: 'nothing new', now: {}, told: '' },
  {
    what: 'a size and a weight, scanned one after the other',
    now: {
      lines: [
        top,
        line('Legging', 2, { variantName: 'Preta / M' }),
        line('Granola', 0.35, { unit: 'kg' }),
      ],
      totalCents: 33_50,
    },
    told: 'Na venda: 2x Legging (Preta · M), 0,35 kg Granola. Total R$ 33,50.',
  },
  {
    what: 'one more of what was there',
    now: { lines: [line('Top', 2)], totalCents: 20_00 },
    told: 'Na venda: 2x Top. Total R$ 20,00.',
  },
  { what: 'a discount', now: { totalCents: 9_00 }, told: 'Total R$ 9,00.' },
  { what: 'a customer', now: { customer: ana }, told: 'Cliente: Ana Souza.' },
  { what: 'the last line taken out', now: { lines: [], totalCents: 0 }, told: '' },
  {
    what: 'one more by its stepper',
    now: { lines: [line('Top', 2)], totalCents: 20_00 },
    stepped: 'Top',
    told: 'Total R$ 20,00.',
  },
])('$what: "$told"', ({ now, stepped, told }) => {
  expect(saleAnnouncement(before, { ...before, ...now }, stepped)).toBe(told);
});
