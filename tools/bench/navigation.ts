import { setTimeout as sleep } from 'node:timers/promises';
import type { Page } from '@playwright/test';
import { medianAndWorst, type Report } from './figures.ts';
import { openSignedIn } from './signedIn.ts';
import { type BrowserSetup, scriptSizeUntil, withSlowPage } from './slowBrowser.ts';

const rounds = 10;

/**
 * Measures the script size of the signed-in app's frame (menus and tabs), and the time from a tap on a tab to the next
 * page. The page's script is already loaded then.
 */
export async function benchNavigation(app: string, setup: BrowserSetup): Promise<Report> {
  return withSlowPage(setup, async ({ page }) => {
    await page.setViewportSize({ width: 360, height: 800 });
    await openSignedIn(page, app, '/inicio');
    const tabs = page.getByRole('navigation', { name: 'Navegação rápida' });
    const frameSize = await scriptSizeUntil(page, '[aria-label="Navegação rápida"]');

    // The first round isn't measured, because it still has to load the pages.
    const times: number[] = [];
    for (let round = 0; round <= rounds; round++) {
      for (const tab of ['Produtos', 'Início']) {
        await sleep(400);
        const time = await tapToFrame(page, () => tabs.getByRole('link', { name: tab }).click());
        if (round > 0) times.push(time);
      }
    }
    return {
      title: 'A moldura do app (celular, processador 4 vezes mais lento)',
      rows: [
        { what: 'script até a moldura de /inicio', median: frameSize },
        { what: 'toque na aba até a próxima tela', ...medianAndWorst(times) },
      ],
    };
  });
}

/** Returns the milliseconds from the tap to the first frame with another heading. */
async function tapToFrame(page: Page, tap: () => Promise<void>): Promise<number> {
  await page.evaluate(`
    window.tapMs = undefined;
    addEventListener('click', ({ timeStamp }) => {
      const before = document.querySelector('h1')?.textContent;
      const look = () => {
        if (document.querySelector('h1')?.textContent === before) return requestAnimationFrame(look);
        requestAnimationFrame(() => { window.tapMs = performance.now() - timeStamp; });
      };
      requestAnimationFrame(look);
    }, { capture: true, once: true });
  `);
  await tap();
  const time = await page.waitForFunction(() => window.tapMs);
  return (await time.jsonValue()) ?? Number.NaN;
}

declare global {
  interface Window {
    tapMs?: number;
  }
}
