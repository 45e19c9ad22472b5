import type { Page } from '@playwright/test';
import type { InventoryCount } from '@torvi/contracts';
import { products } from '@torvi/local-api/products/products.ts';
import type { LocalApi } from '@torvi/local-api/server/localApi.ts';
import { barcodeReader } from '../../e2e/barcodeReader.ts';
import { medianAndWorst, type Report } from './figures.ts';
import { withLargeShop } from './largeShop.ts';
import { ask, openSignedIn } from './signedIn.ts';
import { type BrowserSetup, withSlowPage } from './slowBrowser.ts';

const lineCount = 3_000;
const rounds = 10;

/** Measures how long a typed digit and a scanned barcode take to appear in a stock count of 3,000 lines. */
export async function benchStockCount(app: string, setup: BrowserSetup): Promise<Report> {
  return withLargeShop(app, setup.certificate, (address, server) =>
    withSlowPage(setup, async ({ page }) => {
      const { productIds, code } = goodsToCount(server);
      await openSignedIn(page, address, '/manifest.webmanifest');
      const count = { name: 'Balanço', scope: 'products', productIds };
      const { id } = await ask<InventoryCount>(page, '/inventory', count);
      await page.addInitScript(timeKeys);
      await page.goto(`${address}/estoque/inventarios/${id}`, { timeout: 60_000 });

      const lines = await loadAllLines(page);
      const keys = await typeQuantities(page);
      await page.evaluate(() => scrollTo(0, 0));
      keys.push(...(await typeQuantities(page)));
      const scans = await readCodes(page, code);
      return {
        title: `Contagem com ${lines} carregados (processador 4 vezes mais lento)`,
        rows: [
          { what: 'tecla na quantidade até aparecer na tela', ...medianAndWorst(keys) },
          { what: 'leitura de um código até aparecer na tela', ...medianAndWorst(scans) },
        ],
      };
    }),
  );
}

/**
 * Returns the ids of enough products for a stock count of 3,000 lines, and the SKU of one of their variants. A product
 * has one line for each variant.
 */
function goodsToCount({ db }: LocalApi) {
  const productIds: string[] = [];
  let lines = 0;
  let code = '';
  for (const { id, code: own, manageStock, variants, isActive } of products.all(db)) {
    if (!own?.startsWith('X') || !manageStock || !isActive || lines >= lineCount) continue;
    productIds.push(id);
    lines += Math.max(1, variants.length);
    code = variants[0]?.sku ?? code;
  }
  return { productIds, code };
}

/** Scrolls down until all lines are loaded. Returns their number as the page shows it, such as "3.000 itens". */
async function loadAllLines(page: Page): Promise<string> {
  const total = page.getByText(/^[\d.]+ itens$/);
  await page.locator('input[data-line]').first().waitFor({ timeout: 60_000 });
  while (!(await total.isVisible())) {
    await page.evaluate(() => scrollTo(0, document.documentElement.scrollHeight));
    await page.waitForTimeout(200);
  }
  return total.innerText();
}

/**
 * Script that runs before the app. Measures the milliseconds from each key press to the end of the first frame in which
 * the text returned by `window.shown` has changed. Only keys that match `window.timedKeys` count.
 */
const timeKeys = `
  window.keyTimes = [];
  const afterFrame = new MessageChannel();
  addEventListener('keydown', ({ key }) => {
    if (!window.shown || !window.timedKeys.test(key)) return;
    const pressed = performance.now();
    const before = window.shown();
    const look = () => {
      if (window.shown() === before) return requestAnimationFrame(look);
      afterFrame.port1.onmessage = () => window.keyTimes.push(performance.now() - pressed);
      afterFrame.port2.postMessage(null);
    };
    requestAnimationFrame(look);
  }, { capture: true });
`;

/**
 * Types quantities into the visible lines. Returns the milliseconds from each key press until the line's difference has
 * changed.
 */
async function typeQuantities(page: Page): Promise<number[]> {
  await page.waitForTimeout(1_000);
  const inView = await page.evaluateHandle(() =>
    [...document.querySelectorAll<HTMLElement>('input[data-line]')].find((field) => {
      const { top } = field.getBoundingClientRect();
      return top > 300 && top < innerHeight - 150;
    }),
  );
  await inView.asElement()?.click();
  await page.evaluate(`
    window.keyTimes = [];
    window.timedKeys = /^\\d$/;
    window.shown = () => document.activeElement.closest('tr').lastElementChild.textContent;
  `);
  for (let round = 0; round < rounds; round++) {
    await page.keyboard.press(String((round % 9) + 1));
    await page.waitForTimeout(round % 5 === 4 ? 1_500 : 150);
    if (round % 5 === 4) await page.keyboard.press('Control+a');
  }
  return takeTimes(page);
}

async function readCodes(page: Page, code: string): Promise<number[]> {
  await page.keyboard.press('F2');
  await page.evaluate(`
    window.keyTimes = [];
    window.timedKeys = /^Enter$/;
    window.shown = () => document.querySelector('main [role=status]').textContent;
  `);
  const read = await barcodeReader(page, code);
  for (let round = 0; round < rounds; round++) {
    await read();
    await page.waitForTimeout(1_200);
  }
  return takeTimes(page);
}

async function takeTimes(page: Page): Promise<number[]> {
  const times = await page.waitForFunction(
    (count) => window.keyTimes?.length === count && window.keyTimes,
    rounds,
  );
  return (await times.jsonValue()) || [];
}
