/*
 * Fills the store with long names and large amounts through the API, then visits each page in
 * `lists` at three widths. `lists` gives the text that proves that a page has loaded its data.
 * Only then does `findWhatIsCut` measure the page from inside the browser, and its list of faults
 * must be empty.
 */
import type { Product, Supplier } from '@torvi/contracts';
import { expect, test } from './shop.ts';

/**
 * In cents, with the last two digits set apart: R$ 1.234.567,89.
 */
const million = 1_234_567_89;
const longName = 'Confecções e Malharias Reunidas do Vale do Itajaí Comércio de Artigos Esportivos';

/**
 * Matches any amount from a million up rather than one value, since pages may show sums: two
 * orders make 2.469.135,78.
 */
const amount = /\d\.\d{3}\.\d{3},\d\d/;
const lists = {
  '/inicio': amount,
  '/historico': amount,
  '/clientes': amount,
  '/produtos': amount,
  '/produtos?aba=estoque': amount,
  '/estoque': amount,
  '/estoque/compras': amount,
  '/estoque/inventarios': longName,
  '/financas/caixa': amount,
  '/financas/fluxo': amount,
  '/estatisticas': amount,
};

test('names may be long and amounts go into the millions, on every list', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const supplier = await shop.call<Supplier>('POST', '/suppliers', { name: longName });
  const { id: productId } = await shop.call<Product>('POST', '/products', {
    name: longName,
    priceCents: million,
    costCents: million,
    manageStock: true,
    initialStock: 3,
  });
  const customer = await shop.call<{ id: string }>('POST', '/customers', { name: longName });
  for (const method of ['cash', 'store_credit']) {
    await shop.call('POST', '/orders', {
      customerId: customer.id,
      items: [{ productId, quantity: 1 }],
      payments: [{ method, amountCents: million }],
    });
  }
  await shop.call('POST', '/purchases', {
    supplierId: supplier.id,
    items: [{ productId, description: longName, quantity: 1, unitCostCents: million }],
  });
  await shop.call('POST', '/inventory', {
    name: longName,
    scope: 'products',
    productIds: [productId],
  });

  for (const [path, shown] of Object.entries(lists)) {
    await shop.open(path);
    for (const width of [1280, 1024, 360]) {
      await page.setViewportSize({ width, height: 768 });
      // A page that is still loading has no amounts and would pass unchecked. The filter skips
      // copies of the text that are hidden at this width.
      await page.getByText(shown).filter({ visible: true }).first().waitFor();
      // Playwright sends the function to the browser as source text, so it can't use any variable
      // of this module.
      await expect.poll(() => page.evaluate(findWhatIsCut), `${path} at ${width} px`).toEqual([]);
    }
  }
});

/** Returns the amounts that wrap or are cut off, and reports a page that scrolls sideways. */
function findWhatIsCut(): string[] {
  const faults: string[] = [];
  const { scrollWidth, clientWidth } = document.documentElement;
  if (scrollWidth > clientWidth) faults.push(`the page is ${scrollWidth} px wide`);

  for (const element of document.querySelectorAll('main *')) {
    const text = element.childElementCount === 0 ? (element.textContent ?? '') : '';
    // Takes only texts that are one whole amount, with or without a label: "Total R$ 10,00" is
    // measured, "2 x R$ 10,00" is not.
    if (!/^\D*R\$\s[\d.]+,\d\d$/.test(text) || !element.checkVisibility()) continue;
    const range = document.createRange();
    range.selectNodeContents(element);
    const { left, right } = range.getBoundingClientRect();
    // Counts lines, not rectangles: several pieces of text on the same line share one top.
    if (new Set([...range.getClientRects()].map(({ top }) => top)).size > 1) {
      faults.push(`${text} breaks`);
    }
    for (let box: Element | null = element; box; box = box.parentElement) {
      const edges = box.getBoundingClientRect();
      // Allows one pixel for rounding. In a box that ends at 360, a text may end at 360.6 but not
      // at 361.5.
      const isCut = left < edges.left - 1 || right > edges.right + 1;
      // Ignores scrollable containers and texts for screen readers, which are one pixel wide.
      const { overflowX } = getComputedStyle(box);
      if (overflowX === 'auto' || overflowX === 'scroll' || edges.width <= 1) break;
      if (isCut && overflowX !== 'visible') faults.push(`${text} is cut`);
    }
  }
  return faults;
}
