import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { test as base, type Page } from '@playwright/test';
import { type Db, inTransaction } from '@torvi/local-api/database/database.ts';
import { demoPassword, fillDemoShop } from '@torvi/local-api/demo/demoShop.ts';
import { type LocalApi, startLocalApi } from '@torvi/local-api/server/localApi.ts';

export { expect } from '@playwright/test';

/** Another build of the app can be tested by naming its folder. */
const builtApp = process.env['TORVI_APP'] || fileURLToPath(new URL('../dist', import.meta.url));

/** A shop of its own for one test: the built app, a fresh server and its demo records. */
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

  /** Waits until the app could start without a connection. */
  async isKeptOnDevice() {
    await this.#page.evaluate(async () => {
      await navigator.serviceWorker.ready;
      // What the session holds is saved a moment after it changes.
      await new Promise((resolve) => setTimeout(resolve, 1_500));
    });
  }

  /** Signs in without the form, for tests that begin behind it. */
  async signIn(email = 'dona@loja.example') {
    await this.call('POST', '/auth/login', { email, password: demoPassword() });
  }

  /** Opens a store of its own, in which nothing has happened yet. */
  async signUp() {
    await this.call('POST', '/auth/signup', {
      name: 'Bia Souza',
      email: 'bia@loja.example',
      password: 'senha-comprida',
      storeName: 'Loja da Bia',
      acceptTerms: true,
    });
  }

  /** Asks the server as whoever is signed in. */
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

/** For as long as a slow finger rests on a key, which then repeats. */
export async function hold(page: Page, key: string) {
  for (let pressed = 0; pressed < 20; pressed++) {
    await page.keyboard.down(key);
    await page.waitForTimeout(30);
  }
  await page.keyboard.up(key);
}

/** From a sale that is done to the next one, once its change can have been read. */
export async function beginNextSale(page: Page) {
  const button = page.getByRole('button', { name: 'Nova venda' });
  await button.waitFor();
  await page.waitForTimeout(600);
  await button.click();
}

/** A copy of the demo shop takes a tenth of the time that filling one does. */
class DemoCopies {
  readonly #folder = mkdtempSync(join(tmpdir(), 'torvi-'));
  readonly #file = join(this.#folder, 'demo.db');
  #filledAt = Number.NEGATIVE_INFINITY;

  readonly fill = (db: Db) => {
    // How long ago things happened is on the screen.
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

/** Of a page that is just loading anew, such as after a switch of stores, Chromium would forget that it is to close. */
const leaveShop = (page: Page) =>
  Promise.all(
    page
      .context()
      .pages()
      .map((tab) => tab.goto('about:blank', { timeout: 10_000 }).catch(() => {})),
  );

interface ShopFixtures {
  /** The folder of the built app. */
  app: string;
  shop: Shop;
  /** At which somebody else signs in. */
  secondDevice: Page;
}

export const test = base.extend<ShopFixtures, { demo: DemoCopies }>({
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
