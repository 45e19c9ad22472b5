/*
 * Runs from top to bottom as a script: it starts a local API with in-memory demo data that gets
 * the `dist` folder, so the app must be built first. Chromium then photographs two signed-in
 * pages, and a third page combines both images into `picture.webp`. The functions below share
 * `browser` and `api`, so they can be called only after both have started.
 */
import { writeFileSync } from 'node:fs';
import { mock } from 'node:test';
import { fileURLToPath } from 'node:url';
import { type BrowserContextOptions, chromium, type Page } from '@playwright/test';
import { demoPassword, fillDemoShop } from '@torvi/local-api/demo/demoShop.ts';
import { startLocalApi } from '@torvi/local-api/server/localApi.ts';
import { chromiumArgs, findChromium } from './chromium.ts';

/* Creates the README's picture: the counter on a PC and the home page on a phone. */

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));
const mostBytes = 200_000;

/**
 * The demo store's sales always end at the current time. With a fixed date, the picture changes only if the app does.
 * On this date, the store has had good sales.
 */
const now = new Date('2026-09-17T16:20:00-03:00');
// Must come before the demo shop is filled. Only `Date` is replaced, so timeouts still elapse in
// real time.
mock.timers.enable({ apis: ['Date'], now });

const app = here('../dist');
const api = await startLocalApi({ data: 'memory', port: 0, app, fill: fillDemoShop });
const browser = await chromium.launch({ executablePath: findChromium(), args: chromiumArgs });
try {
  const picture = await compose(await takeCounter(), await takeHome());
  // Checked before writing, so a picture that is too large leaves the existing file as it was.
  if (picture.length > mostBytes) throw new Error(`The picture is too large: ${picture.length}`);
  writeFileSync(here('picture.webp'), picture);
} finally {
  await browser.close();
  await api.close();
}

async function takeCounter(): Promise<Buffer> {
  const page = await openApp('/vender', { viewport: { width: 1024, height: 736 } });
  // A text matches any part of a button's name, and a click fails if several buttons match.
  const press = (name: string | RegExp) => page.getByRole('button', { name }).click();
  await press('Recolher menu');
  await press('Adicionar Bolsa de academia preta');
  await press('Adicionar Boné aba curva bege');
  await press('Adicionar Camiseta manga longa UV');
  await page.getByRole('radio', { name: 'Azul-claro' }).click();
  // `\b` ends the match after the single letter, so a name such as "Manga" doesn't count.
  await page.getByRole('radio', { name: /^M\b/ }).click();
  // Limited to the dialog, because buttons on the page behind it also begin with "Adicionar".
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^Adicionar/ })
    .click();
  await press('Adicionar cliente');
  await press(/Letícia Amorim/);
  // Otherwise the closing dialog could still be in the picture.
  await page.getByRole('dialog').waitFor({ state: 'hidden' });
  return take(page);
}

async function takeHome(): Promise<Buffer> {
  const viewport = { width: 375, height: 812 };
  const page = await openApp('/inicio', { viewport, isMobile: true, hasTouch: true });
  // These texts show that the figures have arrived.
  await page.getByText('Faturamento hoje').waitFor();
  await page.getByText('vendas nos últimos 7 dias').waitFor();
  return take(page);
}

async function openApp(path: string, screen: BrowserContextOptions): Promise<Page> {
  const context = await browser.newContext({
    ...screen,
    deviceScaleFactor: 2,
    locale: 'pt-BR',
    timezoneId: 'America/Sao_Paulo',
    colorScheme: 'light',
    reducedMotion: 'reduce',
    serviceWorkers: 'block',
  });
  const page = await context.newPage();
  // The mocked `Date` affects only this process, so the page needs the same time, set before the
  // app's code runs.
  await page.clock.setFixedTime(now);
  // `page.request` shares its cookies with the page, so `goto` opens the app signed in.
  await page.request.post(`${api.url}/api/auth/login`, {
    headers: { 'x-requested-with': 'fetch' },
    data: { email: 'dona@loja.example', password: demoPassword() },
  });
  await page.goto(api.url + path);
  return page;
}

async function take(page: Page): Promise<Buffer> {
  // Ignores images that start below the visible part, since lazy ones there may never load. On the
  // phone, with a height of 812, an image at 900 isn't awaited.
  await page.waitForFunction(() =>
    Array.from(document.images)
      .filter((image) => image.getBoundingClientRect().top < innerHeight)
      .every(({ complete }) => complete),
  );
  // Waits for the animations of numbers and charts.
  await page.waitForTimeout(1_500);
  return page.screenshot();
}

/** Puts both screenshots on a coloured card, which looks the same on light and dark pages. Returns a WebP image. */
async function compose(counter: Buffer, home: Buffer): Promise<Buffer> {
  const viewport = { width: 940, height: 520 };
  // Twice the pixels: 940 × 520 becomes 1880 × 1040. The phone's 454 plus 5 of padding on both
  // sides equals the counter's height of 464.
  const page = await browser.newPage({ viewport, deviceScaleFactor: 2 });
  const url = (png: Buffer) => `data:image/png;base64,${png.toString('base64')}`;
  await page.setContent(`
    <style>
      body { margin: 0 }
      main {
        display: flex; gap: 24px; align-items: center; justify-content: center;
        height: 100vh; border-radius: 20px;
        background: linear-gradient(115deg, #ddd5ff, #ece7fe 60%, #e6f6bf);
      }
      div { border-radius: 12px; overflow: hidden; box-shadow: 0 12px 32px -8px #2a1a7a66 }
      .phone { padding: 5px; border-radius: 28px; background: #0e0e14 }
      img { display: block; height: 464px }
      .phone img { height: 454px; border-radius: 23px }
    </style>
    <main>
      <div><img src="${url(counter)}"></div>
      <div class="phone"><img src="${url(home)}"></div>
    </main>`);
  // Leaves the area outside the card's rounded corners transparent.
  const png = url(await page.screenshot({ omitBackground: true }));
  // The page's canvas does the conversion from PNG to WebP, which keeps the transparency.
  const webp = await page.evaluate(async (source) => {
    const image = await createImageBitmap(await (await fetch(source)).blob());
    const { width, height } = image;
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    canvas.getContext('2d')?.drawImage(image, 0, 0);
    return canvas.toDataURL('image/webp', 0.88);
  }, png);
  // Drops the data URL's prefix up to the comma, so that only the image's bytes are decoded.
  return Buffer.from(webp.split(',')[1] ?? '', 'base64');
}
