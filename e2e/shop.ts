import { fileURLToPath } from 'node:url';
import { test as base, type Page } from '@playwright/test';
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
    const answer = await this.#page.request.post(`${this.api.url}/api/auth/login`, {
      headers: { 'x-requested-with': 'fetch' },
      data: { email, password: demoPassword() },
    });
    if (!answer.ok()) throw new Error(`Could not sign in: ${await answer.text()}`);
  }
}

export const test = base.extend<{ shop: Shop }>({
  shop: async ({ page }, use) => {
    const api = await startLocalApi({
      data: 'memory',
      port: 0,
      app: builtApp,
      fill: fillDemoShop,
    });
    await use(new Shop(page, api));
    await api.close();
  },
});
