import { mkdtempSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import type { PagedList, Product, ProductListItem, Purchase } from '@torvi/contracts';
import { median, type Report } from './figures.ts';
import { keysToFrames } from './keysToFrames.ts';
import { openSignedIn } from './signedIn.ts';
import { withSlowPage } from './slowBrowser.ts';
import type { Certificate } from './webHost.ts';

const lineCount = 300;

/** How long a key takes to show in a purchase of 300 lines, whose freight changes the cost of them all. */
export async function benchPurchase(
  app: string,
  folder: string,
  certificate: Certificate,
): Promise<Report> {
  const profile = mkdtempSync(join(folder, 'profile-'));
  return withSlowPage(profile, certificate, async ({ page }) => {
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
      rows: [
        { what: 'tecla até aparecer na tela', value: `${Math.round(median(times))} ms` },
        { what: 'a mais lenta', value: `${Math.round(Math.max(...times))} ms` },
      ],
    };
  });
}

/** Some lines as an invoice has them, then every variant of the shop, then more of the invoice. */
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

/** Asks the server as the page does, which is signed in. */
function ask<Answer>(page: Page, path: string, body?: object): Promise<Answer> {
  const request = {
    method: body ? 'POST' : 'GET',
    headers: { 'content-type': 'application/json', 'x-requested-with': 'fetch' },
    ...(body && { body: JSON.stringify(body) }),
  };
  return page.evaluate(async ([url, init]) => (await fetch(url, init)).json(), [
    `/api${path}`,
    request,
  ] as const);
}
