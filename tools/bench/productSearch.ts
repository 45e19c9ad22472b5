import { setTimeout as sleep } from 'node:timers/promises';
import type { Page } from '@playwright/test';
import { medianAndWorst, type Report } from './figures.ts';
import { openSignedIn } from './signedIn.ts';
import { type BrowserSetup, withSlowPage } from './slowBrowser.ts';

/**
 * Search words. Each word finds another first product than the word before it. A changed first product then shows that
 * the new results have arrived.
 */
const searches = ['legging', 'tênis', 'bolsa', 'shorts', 'meia', 'jaqueta', 'top', 'vestido'];
/** Time that the search waits for another key before it sends the request. */
const typingPauseMs = 300;

/** Measures how long the app needs from a key press to the search results, without the server's response time. */
export async function benchProductSearch(app: string, setup: BrowserSetup): Promise<Report> {
  return withSlowPage(setup, async ({ page }) => {
    await openSignedIn(page, app, '/produtos');
    await page.getByRole('table').waitFor({ timeout: 60_000 });

    const times: number[] = [];
    for (const search of searches) {
      await sleep(1_000);
      times.push(await keyToAnswer(page, search));
    }
    return {
      title: 'A busca de produtos, sem o servidor e sem a pausa de digitação',
      rows: [{ what: 'tecla até o primeiro quadro com a resposta', ...medianAndWorst(times) }],
    };
  });
}

/**
 * Returns the milliseconds from the last key press to the first frame with new products, without typing pause and
 * request.
 */
async function keyToAnswer(page: Page, search: string): Promise<number> {
  await page.evaluate(`
    window.answerMs = undefined;
    const firstProduct = () => document.querySelector('tbody a')?.textContent;
    const before = firstProduct();
    let lastKey;
    const noteKey = ({ timeStamp }) => { lastKey = timeStamp; };
    addEventListener('input', noteKey, { capture: true });
    const look = () => {
      if (firstProduct() === before) return requestAnimationFrame(look);
      requestAnimationFrame(() => {
        removeEventListener('input', noteKey, { capture: true });
        const request = performance.getEntriesByType('resource').findLast(({ name }) => name.includes('/api/products?q='));
        window.answerMs = performance.now() - lastKey - request.duration;
      });
    };
    requestAnimationFrame(look);
  `);
  await page.getByRole('searchbox', { name: 'Buscar por nome' }).selectText();
  await page.keyboard.type(search, { delay: 60 });
  const answer = await page.waitForFunction(() => window.answerMs);
  return ((await answer.jsonValue()) ?? Number.NaN) - typingPauseMs;
}

declare global {
  interface Window {
    answerMs?: number;
  }
}
