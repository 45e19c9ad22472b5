/*
 * Checks the installed app: that it works without a server, that updates wait for the user, and
 * that a failed installation is tried again. `isKeptOnDevice` comes before the server goes away or
 * a release is made, because the app must be stored by then. The update tests run on their own
 * copy of the built app, which `release` rewrites in place as a new version. `offerRelease` then
 * has the browser look for it.
 */
import { cpSync, readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { expect, test } from './shop.ts';

const title = (page: Page) => page.getByRole('heading', { level: 1 });

test('every screen opens without a connection, also at its first visit', async ({ page, shop }) => {
  await shop.signIn();
  await shop.open('/clientes');
  await shop.isKeptOnDevice();
  await shop.api.goAway();

  await shop.open('/produtos/novo');
  await expect(title(page)).toBeVisible();
  const menu = page.getByRole('navigation', { name: 'Menu principal' });
  // Each link is followed without a server, and `aria-current` shows that the screen has really
  // changed before its title is checked.
  for (const link of await menu.getByRole('link').all()) {
    await link.press('Enter');
    await expect(link).toHaveAttribute('aria-current', 'page');
    await expect(title(page)).toBeVisible();
  }
});

const testRelease = test.extend({
  // Serves a copy from the test's own output folder, because `release` renames and rewrites files
  // that other tests use too. The compressed `.br` files are left out, since `release` doesn't
  // rewrite them and they would still hold the old version.
  app: async ({ app }, use, testInfo) => {
    const copy = testInfo.outputPath('app');
    cpSync(app, copy, { recursive: true, filter: (file) => !file.endsWith('.br') });
    await use(copy);
  },
});

const offer = (tab: Page) => tab.getByRole('button', { name: 'Atualizar' });

/** Releases a new version of the app, and waits until the page offers it. */
async function offerRelease(page: Page, app: string) {
  release(app);
  await page.evaluate(async () => {
    const registration = await navigator.serviceWorker.ready;
    // Asks for the new service worker at once instead of waiting until the browser looks for it by
    // itself.
    await registration.update();
  });
  await expect(offer(page)).toBeVisible();
}

testRelease(
  'each tab updates when its user says so, and works on until then',
  async ({ page, shop, app, context }) => {
    const other = await context.newPage();
    const tabs = [page, other];
    // Script names change with each release, so the address of the last deferred script serves as
    // the version of the page.
    const version = () => page.locator('script[defer]').last().getAttribute('src');

    await shop.signIn();
    for (const tab of tabs) await tab.goto(`${shop.api.url}/clientes`);
    await shop.isKeptOnDevice();
    const before = await version();

    // The second update arrives before the first one is installed.
    for (const _ of ['first', 'second']) await offerRelease(page, app);
    await offer(page).click();
    await expect.poll(version).not.toBe(before);

    // Clears the browser's own cache, since the browser may do so at any time.
    const devtools = await context.newCDPSession(other);
    // The old files are now gone from the server and from this cache. The other tab still runs the
    // old version and must open the help page from what the app has stored itself.
    await devtools.send('Network.clearBrowserCache');

    await other.getByRole('link', { name: 'Ajuda' }).click();
    await expect(other.getByRole('heading', { name: 'Perguntas frequentes' })).toBeVisible();
    await offer(other).click();
    await expect(offer(other)).toHaveCount(0);
    await expect(title(other)).toHaveText('Ajuda');
  },
);

testRelease(
  'an update is not offered during a payment, and not again once refused',
  async ({ page, shop, app }) => {
    await shop.signIn();
    await shop.open('/vender');
    await page.getByRole('button', { name: /^Adicionar Bolsa/ }).click();
    await shop.isKeptOnDevice();
    // The offer is visible before the payment starts, so its absence there means that it was
    // withdrawn and not merely late.
    await offerRelease(page, app);

    const charge = page.getByRole('button', { name: /^Cobrar/ });
    await charge.click();
    await expect(page.getByRole('radio', { name: 'Dinheiro' })).toBeVisible();
    await expect(offer(page)).toHaveCount(0);

    await page.goBack();
    await expect(offer(page)).toBeVisible();
    // Closing the notice counts as a refusal. The offer came back after the first payment was
    // left, but must not do so after the second.
    await page.getByRole('button', { name: 'Fechar aviso' }).click();
    await charge.click();
    await expect(page.getByRole('radio', { name: 'Dinheiro' })).toBeVisible();
    await page.goBack();
    await expect(charge).toBeVisible();
    await expect(offer(page)).toHaveCount(0);
  },
);

// For a missing file, many web hosts send an HTML page, some of them with status 200.
for (const status of [404, 200]) {
  test(`a file that is answered with a page and ${status} is asked for again`, async ({
    page,
    shop,
    context,
  }) => {
    const file = /icon-512/;
    // The route is set on the context, because a page's own routes don't see the requests of a
    // service worker.
    await context.route(file, (route) => route.fulfill({ status, contentType: 'text/html' }));
    const versions = () =>
      page.evaluate(async () => (await navigator.serviceWorker.getRegistrations()).length);
    // The wait is set up before the screen opens. It ensures that a worker has really started,
    // since the count below would also be 0 before any attempt.
    const attempt = context.waitForEvent('serviceworker');
    await shop.open('/entrar');
    await attempt;
    // The installation of the service worker fails completely.
    await expect.poll(versions).toBe(0);

    await context.unroute(file);
    // The event tells the page that the connection is back, which must start a new installation
    // without a reload.
    await page.evaluate(() => dispatchEvent(new Event('online')));
    await shop.isKeptOnDevice();
    await shop.api.goAway();
    await shop.open('/entrar');
    await expect(page.getByRole('button', { name: 'Entrar', exact: true })).toBeVisible();
  });
}

/** Simulates a new version of the app: all scripts get new names, and the old files are deleted. */
function release(app: string) {
  // Moves the last of the eight characters before ".js" to the front: "-abcdefgh.js" becomes
  // "-habcdefg.js", and a second release makes it "-ghabcdef.js". File names and the references to
  // them go through the same function and so still match.
  const rename = (text: string) =>
    text.replace(/-([\w-]{7})([\w-])(?=\.js)/g, (_, start, end) => `-${end}${start}`);
  // The list of names is complete before the first file is renamed, so no file is handled twice.
  for (const name of readdirSync(app, { recursive: true, encoding: 'utf8' })) {
    if (!/\.(js|html)$/.test(name)) continue;
    const path = join(app, name);
    const text = rename(readFileSync(path, 'utf8'));
    // In `sw.js`, the first quoted string of twelve hexadecimal digits is turned the same way,
    // from "0123456789ab" to "b0123456789a". The browser installs a service worker again only if
    // its script has changed.
    writeFileSync(
      path,
      name === 'sw.js' ? text.replace(/"([0-9a-f]{11})([0-9a-f])"/, '"$2$1"') : text,
    );
    renameSync(path, join(app, rename(name)));
  }
}
