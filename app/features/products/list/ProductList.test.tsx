// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react';
import type { ProductListItem } from '@torvi/contracts';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, test } from 'vitest';
import { ProductList } from './ProductList.tsx';

/**
 * A product with as few details as possible: no promotion, no managed stock, active and in the
 * catalog. Each case changes only what it is about. Prices are in cents, so 80_00 is R$ 80,00.
 */
const product: ProductListItem = {
  id: '1',
  name: 'Top',
  thumbUrl: null,
  imageUrl: null,
  categoryName: 'Tops',
  hasVariants: false,
  variantsCount: 0,
  isActive: true,
  showInCatalog: true,
  isFeatured: false,
  code: null,
  barcode: null,
  priceCents: 80_00,
  promoPriceCents: null,
  costCents: null,
  manageStock: false,
  stock: 0,
  minStock: null,
  unit: 'un',
};

// Without this, `getByRole('link')` would also find the rows of earlier cases and throw, because
// it accepts a single match.
afterEach(cleanup);

// `tells` lists the name, the subtitle and the price line. Where price and stock badge touch, as
// in "R$ 80,00Esgotado", the text has no space, since the gap is styling.
test.each<{ what: string; changes?: Partial<ProductListItem>; tells: string[] }>([
  { what: 'a plain product', tells: ['Top', 'Tops', 'R$ 80,00'] },
  {
    what: 'a promotion',
    changes: { promoPriceCents: 60_00 },
    tells: ['Top', 'Tops', 'R$ 80,00 R$ 60,00'],
  },
  {
    what: 'a promotion that saves nothing',
    changes: { promoPriceCents: 80_00 },
    tells: ['Top', 'Tops', 'R$ 80,00'],
  },
  {
    what: 'a product that costs nothing',
    changes: { priceCents: 0, promoPriceCents: 0 },
    tells: ['Top', 'Tops', 'R$ 0,00'],
  },
  {
    what: 'everything at once',
    changes: {
      categoryName: 'ROUPAS DE TREINO',
      hasVariants: true,
      variantsCount: 1,
      isActive: false,
      showInCatalog: false,
      manageStock: true,
    },
    tells: [
      'Top',
      'Roupas de Treino · 1 variação · Inativo · Fora do catálogo',
      'R$ 80,00Esgotado',
    ],
  },
])('a row tells of $what', ({ changes, tells }) => {
  // The row contains a `Link`, which needs a router around it.
  render(
    <MemoryRouter>
      <ProductList
        items={[{ ...product, ...changes }]}
        canManage={false}
        onToggleFavorite={() => {}}
      />
    </MemoryRouter>,
  );
  // The link's last child holds the text lines, after the thumbnail. If it were missing, the empty
  // array would fail the comparison.
  const lines = screen.getByRole('link').lastElementChild?.children ?? [];
  expect(Array.from(lines, (line) => line.textContent)).toEqual(tells);
});
