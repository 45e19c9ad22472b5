import { setTimeout as sleep } from 'node:timers/promises';
import type { Locator, Page } from '@playwright/test';
import { medianAndWorst, type Report } from './figures.ts';
import { withLargeShop } from './largeShop.ts';
import { openSignedIn } from './signedIn.ts';
import { visit } from './signIn.ts';
import {
  type BrowserSetup,
  newProfile,
  processorSlowdown,
  type SlowPage,
  scriptSizeUntil,
  withPage,
  withSlowPage,
} from './slowBrowser.ts';

const searches = ['legging preta', 'camiseta dry fit', 'tenis', 'bolsa', 'x4999', 'vestido'];
const taps = 50;
/** Time between pressing and releasing in a simulated tap. */
const fingerMs = 80;
const charges = 20;
const starts = 5;
const sales = 500;

/** Measures the counter's speed in a store with 5,000 products. */
export async function benchSelling(
  app: string,
  yardstick: string,
  setup: BrowserSetup,
): Promise<Report> {
  const profile = newProfile(setup);
  const floorProfile = newProfile(setup);
  const floor = { name: 'página React mínima', address: yardstick };

  return withLargeShop(app, setup.certificate, async (address) => {
    const sellAtFirst = async ({ page }: SlowPage) => {
      await openSignedIn(page, address, '/vender');
      const size = await scriptSizeUntil(page, firstTileSelector);
      const results = { keys: await typeSearches(page), tiles: await tapTiles(page) };
      // The offline test below needs the stored products and the service worker's files. Both are saved shortly after
      // loading.
      await page.evaluate(() => navigator.serviceWorker.ready);
      await sleep(5_000);
      return { ...results, script: size };
    };
    const { keys, tiles, script } = await withSlowPage(setup, sellAtFirst, profile);

    await visit(floor, setup, floorProfile);
    const openings: number[] = [];
    const floorOpenings: number[] = [];
    for (let start = 0; start < starts; start++) {
      floorOpenings.push((await visit(floor, setup, floorProfile)).typingMs);
      openings.push(await openOffline(address, setup, profile));
    }
    const presses = await pressCharge(address, setup);
    const growth = await memoryGrowth(address, setup);

    return {
      title: 'O balcão com 5.000 produtos (processador 4 vezes mais lento)',
      rows: [
        { what: 'tecla na busca até o resultado na tela', ...medianAndWorst(keys) },
        { what: 'toque no produto até a linha na venda', ...medianAndWorst(tiles) },
        { what: 'toque em "Concluir venda" até a confirmação', ...medianAndWorst(presses) },
        { what: 'abrir /vender sem internet até poder tocar', ...medianAndWorst(openings) },
        { what: 'página React mínima, com internet', ...medianAndWorst(floorOpenings) },
        { what: 'script para abrir /vender', median: script },
        { what: `memória após ${sales} vendas, contra após 10`, median: `${growth.toFixed(2)}x` },
      ],
    };
  });
}

const firstTileSelector = '[aria-label^="Adicionar "]';
const tileNames = /^Adicionar .+, R\$/;
const firstTile = (page: Page) => page.getByRole('button', { name: tileNames }).first();

/**
 * Starts measuring a type of event, such as "keydown": the milliseconds from each event to the last frame in which the
 * selected element changed. `reactions` returns the results.
 */
async function watch(page: Page, event: string, selector: string) {
  await page.evaluate(`{
    window.stopWatching?.();
    window.reactions = [];
    let start = 0;
    const painted = new MessageChannel();
    painted.port1.onmessage = () => {
      window.reactions[window.reactions.length - 1] = performance.now() - start;
    };
    const note = () => requestAnimationFrame(() => painted.port2.postMessage(null));
    const begin = ({ timeStamp }) => {
      start = timeStamp;
      window.reactions.push(0);
      note();
    };
    addEventListener('${event}', begin, { capture: true });
    // Texts for screen readers only are written after the typing has stopped, so they are not measured.
    const isSaid = ({ target }) =>
      (target.closest ? target : target.parentElement)?.closest('[aria-live]');
    const changes = new MutationObserver((all) => all.every(isSaid) || note());
    const watched = { childList: true, subtree: true, characterData: true };
    changes.observe(document.querySelector('${selector}'), watched);
    window.stopWatching = () => {
      removeEventListener('${event}', begin, { capture: true });
      changes.disconnect();
    };
  }`);
}

const reactions = (page: Page) => page.evaluate(() => window.reactions ?? []);

async function typeSearches(page: Page): Promise<number[]> {
  const field = page.getByRole('searchbox', { name: 'Buscar produto' });
  await field.focus();
  await watch(page, 'keydown', '#conteudo');
  for (const search of searches) {
    await field.fill('');
    await sleep(500);
    await page.keyboard.type(search, { delay: 300 });
  }
  await sleep(500);
  return reactions(page);
}

async function tapTiles(page: Page): Promise<number[]> {
  await page.getByRole('searchbox', { name: 'Buscar produto' }).fill('avulso');
  await sleep(1_000);
  const tiles = page.getByRole('button', { name: tileNames });
  const shown = Math.min(await tiles.count(), 10);
  await tiles.first().click();
  await sleep(1_000);

  // A tap changes the page in a single frame, so the browser's own event timing can be used.
  await page.evaluate(`{
    window.stopWatching();
    window.reactions = [];
    new PerformanceObserver((list) => {
      for (const { name, duration } of list.getEntries()) {
        if (name === 'click') window.reactions.push(duration);
      }
    }).observe({ type: 'event', durationThreshold: 16 });
  }`);
  for (let tap = 0; tap < taps; tap++) {
    await tiles.nth(tap % shown).click({ delay: fingerMs });
    await sleep(300);
  }
  return reactions(page);
}

/**
 * Measures the milliseconds from the tap on "Concluir venda" to the confirmation. The processor is slowed down, but not
 * the connection.
 */
async function pressCharge(app: string, setup: BrowserSetup): Promise<number[]> {
  return withPage(setup, async ({ page, devtools }) => {
    await openSignedIn(page, app, '/vender');
    await firstTile(page).waitFor({ timeout: 60_000 });
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: processorSlowdown });
    return timePresses(page);
  });
}

async function timePresses(page: Page): Promise<number[]> {
  const times: number[] = [];
  for (let sale = 0; sale < charges; sale++) {
    await firstTile(page).click();
    await page.getByRole('button', { name: /^Cobrar R/ }).click();
    await page.getByRole('radio', { name: /^Dinheiro/ }).click();
    await page.evaluate(`{
      window.confirmedMs = undefined;
      addEventListener('click', ({ timeStamp }) => {
        const look = () => {
          const isShown = document.querySelector('h1')?.textContent === 'Venda registrada!';
          if (isShown) window.confirmedMs = performance.now() - timeStamp;
          else requestAnimationFrame(look);
        };
        look();
      }, { capture: true, once: true });
    }`);
    await page.getByRole('button', { name: /^Concluir venda/ }).click();
    const confirmed = await page.waitForFunction(() => window.confirmedMs);
    times.push((await confirmed.jsonValue()) ?? Number.NaN);
    // "Nova venda" ignores taps for a moment, so that the seller can read the amount of change.
    await sleep(600);
    await page.getByRole('button', { name: 'Nova venda' }).click();
  }
  return times;
}

async function openOffline(app: string, setup: BrowserSetup, profile: string) {
  const open = async ({ page }: SlowPage) => {
    await page.context().setOffline(true);
    await page.goto(`${app}/vender`, { waitUntil: 'commit', timeout: 60_000 });
    const time = await page.waitForFunction(
      (tile) => document.querySelector(tile) && performance.now(),
      firstTileSelector,
    );
    return (await time.jsonValue()) ?? Number.NaN;
  };
  return withSlowPage(setup, open, profile);
}

/** Books 500 sales. Returns the memory used at the end, divided by that after 100 sales. */
async function memoryGrowth(app: string, setup: BrowserSetup) {
  return withPage(setup, async ({ page, devtools }) => {
    const usedMemory = async () => {
      await devtools.send('HeapProfiler.collectGarbage');
      const { usedSize } = await devtools.send('Runtime.getHeapUsage');
      return usedSize;
    };
    await openSignedIn(page, app, '/vender');
    await firstTile(page).waitFor({ timeout: 60_000 });
    let early = Number.NaN;
    // Sends the click event directly, because Playwright's own `click` waits for animations to end.
    const press = (button: Locator) => button.dispatchEvent('click');
    for (let sale = 1; sale <= sales; sale++) {
      await press(firstTile(page));
      await press(page.getByRole('button', { name: /^Cobrar R/ }));
      await press(page.getByRole('radio', { name: /^Dinheiro/ }));
      await press(page.getByRole('button', { name: /^Concluir venda/ }));
      await page.getByRole('button', { name: 'Nova venda' }).waitFor();
      await page.goBack();
      // Measured after 100 sales, since the browser has compiled all the code by then.
      if (sale === 100) early = await usedMemory();
    }
    return (await usedMemory()) / early;
  });
}

declare global {
  interface Window {
    confirmedMs?: number;
    reactions?: number[];
    stopWatching?: () => void;
  }
}
