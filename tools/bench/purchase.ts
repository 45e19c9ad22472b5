import type { Page } from '@playwright/test';
import type { PagedList, Product, ProductListItem, Purchase } from '@torvi/contracts';
import { medianAndWorst, type Report } from './figures.ts';
import { keysToFrames } from './keysToFrames.ts';
import { ask, openSignedIn } from './signedIn.ts';
import { type BrowserSetup, withSlowPage } from './slowBrowser.ts';

const lineCount = 300;

/**
 * Measures how long a typed digit takes to appear in a purchase of 300 lines. Each change recalculates the costs of all
 * lines, because they share the freight.
 */
export async function benchPurchase(app: string, setup: BrowserSetup): Promise<Report> {
  return withSlowPage(setup, async ({ page }) => {
    await openSignedIn(page, app, '/estoque/compras');
    const { id, items } = await buyEverything(page);
    await page.goto(`${app}/estoque/compras/${id}`, { timeout: 60_000 });

    const product = items.find(({ variantId }) => variantId)?.productName;
    const times = [
      ...(await keysToFrames(page, 'Quantidade de ITEM 1')),
      ...(await keysToFrames(page, 'Custo de ITEM 2')),
      ...(await keysToFrames(page, `Custo por peça de ${product}`)),
    ];
    return {
      title: `Digitação numa compra de ${items.length} linhas`,
      rows: [{ what: 'tecla até aparecer na tela', ...medianAndWorst(times) }],
    };
  });
}

/**
 * Creates a purchase of 300 lines. Some are linked to the store's variants, the others are unlinked as after an invoice
 * import.
 */
async function buyEverything(page: Page): Promise<Purchase> {
  const list = await ask<PagedList<ProductListItem>>(page, '/products?pageSize=200');
  const products = await Promise.all(
    list.items
      .filter(({ hasVariants }) => hasVariants)
      .map(({ id }) => ask<Product>(page, `/products/${id}`)),
  );
  const linked = products.flatMap(({ id, name, variants }) =>
    variants.map((variant) => ({
      productId: id,
      variantId: variant.id,
      description: `${name} ${variant.name}`,
    })),
  );
  const invoiced = Array.from({ length: lineCount }, (_, at) => ({
    description: `ITEM ${at + 1}`,
  }));
  const lines = [...invoiced.slice(0, 5), ...linked, ...invoiced.slice(5)].slice(0, lineCount);
  return ask<Purchase>(page, '/purchases', {
    freightCents: 320_00,
    items: lines.map((line) => ({ ...line, quantity: 12, unitCostCents: 25_90 })),
  });
}
