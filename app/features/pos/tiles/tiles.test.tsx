// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { PosProduct } from '@torvi/contracts';
import { afterEach, expect, test, vi } from 'vitest';
import { inOptions, legging } from '../testing/counter.ts';
import { ProductGrid } from './ProductGrid.tsx';
import { productStockHint } from './productStockHint.ts';

// Unmounts what a test rendered, so that role queries in the next test don't find leftover
// buttons.
afterEach(cleanup);

/**
 * Builds a product part with the single option "Tamanho". The keys are the sizes and the numbers
 * their stock.
 */
const sizes = (stocks: Record<string, number>) => inOptions(['Tamanho'], stocks);
/**
 * A copy of size P with 9 pieces that is no longer active. Its case expects "Esgotado", which
 * shows that these 9 aren't counted.
 */
const [retired] = sizes({ P: 9 }).variants.map((each) => ({ ...each, isActive: false }));

// Low or empty stock wins over the variants, so P 0 and M 1 give "Resta 1" and no sizes. Otherwise
// the longest text of at most 11 characters without spaces is used: "2 cores · P a G" has 10 and
// fits, "33/34 a 39/40" has exactly 11, and "Pequeno a Grande" has 14, so the count "3 tamanhos"
// is left. Sold-out sizes drop out of the list, but the colour count keeps sold-out colours.
test.each<{ of: string; product: Partial<PosProduct>; hint: string | undefined }>([
  {
    of: 'two sold-out variants',
    product: sizes({ P: 0, M: 0 }),
    hint: 'Esgotado',
  },
  {
    of: 'a variant that is sold no more',
    product: { variants: retired ? [retired] : [] },
    hint: 'Esgotado',
  },
  { of: 'kilos', product: { stock: 2.5, unit: 'kg' }, hint: 'Restam 2,5' },
  { of: 'a kilo and a half', product: { stock: 1.5, unit: 'kg' }, hint: 'Resta 1,5' },
  { of: 'grams', product: sizes({ P: 0.1, M: 2.9 }), hint: 'Restam 3' },
  { of: 'many', product: { stock: 1200 }, hint: '1.200 em estoque' },
  { of: 'one piece', product: sizes({ P: 0, M: 1 }), hint: 'Resta 1' },
  {
    of: 'colours and sizes',
    product: inOptions(['Cor', 'Tamanho'], { 'Preto / P': 2, 'Preto / M': 2, 'Branco / G': 2 }),
    hint: '2 cores · P a G',
  },
  {
    of: 'one size left',
    product: inOptions(['Cor', 'Tamanho'], { 'Preto / P': 0, 'Preto / M': 8, 'Branco / G': 0 }),
    hint: '2 cores · M',
  },
  { of: 'sizes', product: sizes({ G: 4, P: 0, M: 4 }), hint: 'M G' },
  {
    of: 'many sizes',
    product: sizes({ '33/34': 9, '35/36': 9, '37/38': 9, '39/40': 9 }),
    hint: '33/34 a 39/40',
  },
  {
    of: 'colours and long sizes',
    product: inOptions(['Cor', 'Tamanho'], { 'Azul / 33/34': 9, 'Preto / 35/36': 9 }),
    hint: '33/34 a 35/36',
  },
  { of: 'sizes in words', product: sizes({ Pequeno: 9, Médio: 9, Grande: 9 }), hint: '3 tamanhos' },
  { of: 'one colour', product: inOptions(['Cor'], { Azul: 9 }), hint: '1 cor' },
  { of: 'ice pops', product: inOptions(['Sabor'], { Uva: 9, Morango: 9 }), hint: '2 sabores' },
  { of: 'pendants', product: inOptions(['Pingente'], { Sol: 9, Lua: 9 }), hint: '2 opções' },
  {
    of: 'variants without options',
    product: inOptions([], { Kit: 9, 'Kit / P': 1, Avulso: 1 }),
    hint: '3 opções',
  },
  {
    of: 'sizes that nobody counts',
    product: { manageStock: false, ...sizes({ P: 0, M: 0 }) },
    hint: 'P M',
  },
  { of: 'what nobody counts', product: { manageStock: false }, hint: undefined },
])('the stock of $of: $hint', ({ product, hint }) => {
  // The case is spread last, so it can switch stock control off again. Each run builds a new
  // object, so the hint cache can't answer with the result of another case.
  expect(productStockHint({ ...legging, manageStock: true, ...product })?.text).toBe(hint);
});

test('a tile tells the price, the promotion and what is in the cart', () => {
  // Prices are in cents: 7990 instead of 10000 is 20.1% off, shown as 20%.
  const product = { ...legging, promoPriceCents: 79_90 };
  const props = { activeIndex: 0, onPick: vi.fn(), canCreate: false };
  render(
    <ProductGrid {...props} view="grid" products={[product]} inCart={new Map([[product.id, 3]])} />,
  );

  // The name has to match in full, so a stock hint in the label would fail this query too.
  // `current` checks the `aria-current` that the highlighted tile gets.
  const tile = screen.getByRole('button', {
    name: 'Adicionar Legging, R$ 79,90, antes R$ 100,00, 3 na venda',
    current: true,
  });
  // Adjacent elements add no spaces to `textContent`, so the discount, the quantity 3 and the
  // Enter key run together.
  expect(tile.textContent).toMatch(/-20%3Enter.*R\$ 79,90 R\$ 100,00/);
  tile.click();
  expect(props.onPick).toHaveBeenCalledWith(product, tile);
});

test('a picture that cannot be fetched leaves the initials', () => {
  // An `activeIndex` of -1 highlights no product.
  const props = { view: 'grid', inCart: new Map(), activeIndex: -1, onPick: vi.fn() } as const;
  const products = [{ ...legging, thumbUrl: '/media/legging.webp' }];
  const { container } = render(<ProductGrid {...props} products={products} canCreate={false} />);
  const picture = container.querySelector('img');
  expect(container.textContent).toMatch(/^Legging/);
  // Fires the error by hand, so the test needs no network. The initials "LE" then come before the
  // name, which makes "LELegging".
  if (picture) fireEvent.error(picture);
  expect(container.textContent).toMatch(/^LELegging/);
});

test('selling one product draws no other tile again', () => {
  const draws = { first: 0, second: 0 };
  // Created once, outside the render, so both products keep their identity when the grid is drawn
  // again.
  const products = (['first', 'second'] as const).map((id) => ({
    ...legging,
    id,
    // The tile reads this property each time it renders, so the getter counts the renders.
    get thumbUrl() {
      draws[id]++;
      return null;
    },
  }));
  const props = { products, activeIndex: -1, onPick: () => {}, canCreate: true };
  // Each call makes a new `Map`, so the grid itself has to render again. Only the unchanged props
  // of the second product can spare it a redraw.
  const screenWith = (inCart: [string, number][]) => (
    <ProductGrid {...props} view="list" inCart={new Map(inCart)} onQuickCreate={() => {}} />
  );
  const { rerender } = render(screenWith([['first', 1]]));
  // Copies the counts, because the getters go on changing `draws`.
  const before = { ...draws };
  rerender(screenWith([['first', 2]]));
  // Asks for more, not for one more, because a single render may read the property several times.
  expect(draws.first).toBeGreaterThan(before.first);
  expect(draws.second).toBe(before.second);
});
