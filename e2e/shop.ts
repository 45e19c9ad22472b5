import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { test as base, type Page } from '@playwright/test';
import { type Db, inTransaction } from '@torvi/local-api/database/database.ts';
import { demoPassword, fillDemoShop } from '@torvi/local-api/demo/demoShop.ts';
import { type LocalApi, startLocalApi } from '@torvi/local-api/server/localApi.ts';
import { moveClock, startTestClock } from '../tools/testClock.ts';

export { expect } from '@playwright/test';

/** Folder of the built app. `TORVI_APP` selects another build. */
const builtApp = process.env['TORVI_APP'] || fileURLToPath(new URL('../dist', import.meta.url));

/** A store for a single test: the built app, and a new server with the demo data. */
export class Shop {
  readonly #page: Page;
  readonly api: LocalApi;

  constructor(page: Page, api: LocalApi) {
    this.#page = page;
    this.api = api;
  }

  async open(path: string) {
    await this.#page.goto(this.api.url + path);
  }

  /** Waits until the app can start offline. */
  async isKeptOnDevice() {
    await this.#page.evaluate(async () => {
      await navigator.serviceWorker.ready;
      // The app saves the session's data with a short delay.
      await new Promise((resolve) => setTimeout(resolve, 1_500));
    });
  }

  /** Signs in by request, without the sign-in page. */
  async signIn(email = 'dona@loja.example') {
    await this.call('POST', '/auth/login', { email, password: demoPassword() });
  }

  /** Creates a new, empty store and signs in its owner. */
  async signUp() {
    await this.call('POST', '/auth/signup', {
      name: 'Bia Souza',
      email: 'bia@loja.example',
      password: 'senha-comprida',
      storeName: 'Loja da Bia',
      acceptTerms: true,
    });
  }

  /**
   * Sends a request as the signed-in user. Returns the parsed response, and throws if the server refuses the request.
   */
  async call<T>(method: string, path: string, data?: object): Promise<T> {
    const answer = await this.#page.request.fetch(`${this.api.url}/api${path}`, {
      method,
      headers: { 'x-requested-with': 'fetch' },
      ...(data && { data }),
    });
    if (!answer.ok()) throw new Error(`${method} ${path}: ${await answer.text()}`);
    const text = await answer.text();
    return JSON.parse(text || 'null');
  }
}

/** Holds a key down for 600 ms, so that it repeats. */
export async function hold(page: Page, key: string) {
  for (let pressed = 0; pressed < 20; pressed++) {
    await page.keyboard.down(key);
    await page.waitForTimeout(30);
  }
  await page.keyboard.up(key);
}

/**
 * Clicks "Nova venda" after a completed sale. The button ignores clicks for a moment, so that the seller can read the
 * amount of change.
 */
export async function beginNextSale(page: Page) {
  const button = page.getByRole('button', { name: 'Nova venda' });
  await button.waitFor();
  await page.waitForTimeout(600);
  await button.click();
}

/** Fills databases with the demo data. Copying an earlier database is ten times as fast as creating the data again. */
class DemoCopies {
  readonly #folder = mkdtempSync(join(tmpdir(), 'torvi-'));
  readonly #file = join(this.#folder, 'demo.db');
  #filledAt = Number.NEGATIVE_INFINITY;

  readonly fill = (db: Db) => {
    // A copy is used for a minute only, because the app shows how long ago something happened.
    if (Date.now() - this.#filledAt < 60_000) return this.#copyTo(db);
    this.#filledAt = Date.now();
    fillDemoShop(db);
    rmSync(this.#file, { force: true });
    db.prepare('vacuum into ?').run(this.#file);
  };

  #copyTo(db: Db) {
    db.prepare('attach ? as demo').run(this.#file);
    const tables = db.prepare("select name from demo.sqlite_master where type = 'table'").all();
    inTransaction(db, () => {
      for (const { name } of tables as { name: string }[]) {
        db.exec(`insert into main."${name}" select * from demo."${name}"`);
      }
    });
    db.exec('detach demo');
  }

  forget() {
    rmSync(this.#folder, { recursive: true, force: true });
  }
}

/**
 * Leaves the app in all tabs. Chromium may not close a tab that is just reloading, such as after a switch of stores.
 */
const leaveShop = (page: Page) =>
  Promise.all(
    page
      .context()
      .pages()
      .map((tab) => tab.goto('about:blank', { timeout: 10_000 }).catch(() => {})),
  );

interface ShopFixtures {
  /** Folder of the built app. */
  app: string;
  shop: Shop;
  /** Page with its own cookies, for a second user. */
  secondDevice: Page;
}

export const test = base.extend<ShopFixtures, { demo: DemoCopies }>({
  // Moves the clock of the server, which runs in this process, and of all pages.
  browser: [
    async ({ browser }, use) => {
      const aheadMs = startTestClock();
      const newContext = browser.newContext.bind(browser);
      browser.newContext = async (options) => {
        const context = await newContext(options);
        await context.addInitScript(moveClock, aheadMs);
        return context;
      };
      await use(browser);
    },
    { scope: 'worker' },
  ],
  app: builtApp,
  demo: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads from it what a fixture needs
    async ({}, use) => {
      const demo = new DemoCopies();
      await use(demo);
      demo.forget();
    },
    { scope: 'worker' },
  ],
  shop: async ({ page, app, demo }, use) => {
    const api = await startLocalApi({
      data: 'memory',
      port: 0,
      app,
      fill: demo.fill,
      keepsCalls: true,
    });
    await use(new Shop(page, api));
    await leaveShop(page);
    await api.close();
  },
  secondDevice: async ({ browser }, use) => {
    const page = await browser.newPage();
    await use(page);
    await leaveShop(page);
    await page.close();
  },
});
