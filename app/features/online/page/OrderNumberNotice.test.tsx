// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react';
import type { CatalogSettings } from '@torvi/contracts';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, test, vi } from 'vitest';
import { OrderNumberNotice } from './OrderNumberNotice.tsx';

/**
 * Vitest moves `vi.mock` above the imports, so its factory can use only what `vi.hoisted` creates
 * even earlier. The object is shared, which lets each case change the store's number without a new
 * mock.
 */
const company = vi.hoisted(() => ({ whatsapp: null as string | null }));
vi.mock('#core/session/AuthProvider.tsx', () => ({ useMe: () => ({ company }) }));
// Without this, the notice of an earlier case would stay in the document and be found by the next
// query.
afterEach(cleanup);

test.each([
  { allowOrders: true, ofCatalog: null, ofStore: null, isMissing: true },
  { allowOrders: true, ofCatalog: '', ofStore: '', isMissing: true },
  { allowOrders: true, ofCatalog: '11977776666', ofStore: null, isMissing: false },
  { allowOrders: true, ofCatalog: null, ofStore: '11977776666', isMissing: false },
  { allowOrders: false, ofCatalog: null, ofStore: null, isMissing: false },
])(
  'orders $allowOrders, numbers "$ofCatalog" and "$ofStore": a number is missing: $isMissing',
  (shop) => {
    company.whatsapp = shop.ofStore;
    const catalog = { allowOrders: shop.allowOrders, whatsapp: shop.ofCatalog } as CatalogSettings;
    render(<OrderNumberNotice catalog={catalog} />, { wrapper: MemoryRouter });
    const link = screen.queryByRole('link', { name: 'Abrir Dados da loja' });
    // Without a notice, `link` is null and `link?.` gives undefined, so one assertion covers both
    // outcomes.
    expect(link?.getAttribute('href')).toBe(shop.isMissing ? '/catalogo/dados-da-loja' : undefined);
  },
);
