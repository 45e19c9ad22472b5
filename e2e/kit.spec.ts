/*
 * Builds the component gallery into a temporary folder, serves it with Vite's preview server and
 * drives it in a browser. `beforeAll` sets the shared `folder` and `server`, each test loads the
 * gallery afresh through `openKit`, and `afterAll` closes the server before it deletes the folder.
 * The tests check accessibility at several screen sizes, a sheet below other layers on a touch
 * screen, the same layers with the keyboard, and the absence of movement when reduced motion is
 * asked for.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { Page } from '@playwright/test';
import { build, type PreviewServer, preview } from 'vite';
import { expectAccessible, screens } from './accessibility.ts';
import { expect, test } from './shop.ts';

// All tests run in one process, so that the component gallery is built only once.
test.describe.configure({ mode: 'default' });
let folder = '';
let server: PreviewServer;

test.beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), 'torvi-kit-'));
  // Build and preview get the same object, so the preview serves the very folder that the build
  // has filled. Port 0 lets the system pick a free port, which is why `openKit` asks the server
  // for its address.
  const kit = {
    configFile: fileURLToPath(new URL('../packages/ui/gallery/vite.config.ts', import.meta.url)),
    logLevel: 'error',
    build: { outDir: folder, emptyOutDir: true },
    preview: { port: 0 },
  } as const;
  await build(kit);
  server = await preview(kit);
});
test.afterAll(async () => {
  await server.close();
  rmSync(folder, { recursive: true });
});

async function openKit(page: Page) {
  await page.goto(server.resolvedUrls?.local[0] ?? '');
  await expect(page.getByRole('heading', { name: 'Botões' })).toBeVisible();
}

test('every component can be used by everyone', async ({ page }) => {
  await openKit(page);
  for (const [screen, viewport] of Object.entries(screens)) {
    await page.setViewportSize(viewport);
    await expectAccessible(page, screen);
  }
});

test.describe('on a tablet', () => {
  // Playwright's `tap` throws in a context without `hasTouch`.
  test.use({ viewport: { width: 600, height: 960 }, hasTouch: true });

  test('a sheet keeps its text when the tablet is turned, under a menu, a toast and a second sheet', async ({
    page,
  }) => {
    await openKit(page);
    const sheet = page.getByRole('dialog', { name: 'Cadastro rápido' });
    const second = page.getByRole('dialog', { name: 'Mais detalhes' });
    const name = sheet.getByLabel('Nome do produto');
    await page.getByRole('button', { name: 'Abrir janela', exact: true }).tap();
    await name.fill('Legging preta');
    // Swaps 600 × 960 for 960 × 600. If the sheet were mounted anew for the wider layout, the
    // typed text and the focus would be lost.
    await page.setViewportSize({ width: 960, height: 600 });
    await expect(name).toHaveValue('Legging preta');
    await expect(name).toBeFocused();

    await sheet.getByRole('button', { name: 'Mais ações' }).tap();
    await page.getByRole('menuitem', { name: 'Duplicar' }).tap();
    await page.getByRole('button', { name: 'Fechar aviso' }).tap();
    await expect(page.getByRole('button', { name: 'Fechar aviso' })).toHaveCount(0);

    await sheet.getByRole('button', { name: 'Mais detalhes' }).tap();
    await second.getByRole('button', { name: 'Fechar' }).tap();
    await expect(second).toHaveCount(0);
    await expect(name).toHaveValue('Legging preta');
    await sheet.getByRole('button', { name: 'Fechar' }).tap();
    await expect(sheet).toHaveCount(0);
  });
});

test('with the keyboard alone, each Escape closes what lies on top', async ({ page }) => {
  await openKit(page);
  const opener = page.getByRole('button', { name: 'Abrir janela', exact: true });
  const sheet = page.getByRole('dialog', { name: 'Cadastro rápido' });
  const second = page.getByRole('dialog', { name: 'Mais detalhes' });
  // Moves on by a single Tab, so the calls also fix the tab order within the sheet. Each call
  // relies on the focus being back on the previous button after the layer above has closed.
  const goTo = async (name: string) => {
    await page.keyboard.press('Tab');
    await expect(sheet.getByRole('button', { name })).toBeFocused();
    await page.keyboard.press('Enter');
  };

  await opener.press('Enter');
  await expect(sheet).toBeFocused();
  // The sheet itself has the focus at first. Two Tabs lead from there to the name field, so a
  // control added in front of it would send the text elsewhere.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await page.keyboard.type('Legging preta');

  await goTo('Mais ações');
  const entry = page.getByRole('menuitem').first();
  await expect(entry).toBeFocused();
  // The letters move the focus to the menu entry that begins with them, and Enter then picks it.
  await page.keyboard.type('Dup');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Duplicar' })).toBeVisible();
  // The toast must leave the focus to the button that opened the menu, so that the next Enter
  // opens the menu again.
  await expect(sheet.getByRole('button', { name: 'Mais ações' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(entry).toBeFocused();
  // This Escape may close only the menu. The next `goTo` fails if the sheet has gone too.
  await page.keyboard.press('Escape');
  await expect(page.getByRole('menu')).toHaveCount(0);

  await goTo('Mais detalhes');
  await expect(second).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(second).toHaveCount(0);

  await goTo('Adicionar produto');
  const toast = page.getByRole('dialog', { name: 'Produto adicionado' });
  await expect(toast).toBeVisible();
  await expect(sheet.getByLabel('Nome do produto')).toHaveValue('Legging preta');
  // A visible toast doesn't catch the key: Escape closes the sheet.
  await page.keyboard.press('Escape');
  await expect(sheet).toHaveCount(0);
  await expect(opener).toBeFocused();
});

test('whoever asked for calm sees nothing travel', async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.setViewportSize(screens.phone);
  await openKit(page);
  await page.evaluate(() => {
    // The event bubbles, so one listener hears the transitions of the whole page. It notes them in
    // the title, where the test can read them: `max-height` or `stroke-dashoffset` would be added,
    // while `opacity` is not.
    document.addEventListener('transitionrun', ({ propertyName }) => {
      const isMove = /transform|translate|height|width|dash/.test(propertyName);
      if (isMove) document.title += ` ${propertyName}`;
    });
  });
  const title = await page.title();

  await page.getByRole('switch').first().click();
  await page.getByRole('button', { name: 'Abrir janela', exact: true }).click();
  await page.getByRole('button', { name: 'Mais ações' }).click();
  await page.getByRole('menuitem', { name: 'Duplicar' }).click();
  await page.getByRole('button', { name: 'Fechar aviso' }).click();
  await page.keyboard.press('Escape');
  // Waiting until the sheet is gone lets its closing count as well before the titles are compared.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(await page.title()).toBe(title);
});
