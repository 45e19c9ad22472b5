import { mkdtempSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { type CDPSession, chromium, type Page } from '@playwright/test';
import { chromiumArgs, findChromium } from '../chromium.ts';
import type { Certificate } from './webHost.ts';

export const processorSlowdown = 4;
/** 1.6 Mbit/s with 150 ms round trip. */
const line = {
  offline: false,
  latency: 150,
  downloadThroughput: 1.6e6 / 8,
  uploadThroughput: 750e3 / 8,
};

/** What every browser here needs. */
export interface BrowserSetup {
  /** For files that go when all is measured. */
  folder: string;
  certificate: Certificate;
}

/** Keeps what visits save. */
export const newProfile = ({ folder }: BrowserSetup) => mkdtempSync(join(folder, 'profile-'));

export interface SlowPage {
  page: Page;
  /** Bytes of script that crossed the line so far, as they were packed. */
  scriptBytes: () => number;
}

/** Gives a page as an old PC or a cheap phone would show it. Without a profile it is a first visit. */
export function withSlowPage<Result>(
  setup: BrowserSetup,
  use: (slow: SlowPage) => Promise<Result>,
  profile?: string,
): Promise<Result> {
  const slowDown = async (opened: SlowPage & { devtools: CDPSession }) => {
    const { devtools } = opened;
    await devtools.send('Network.emulateNetworkConditions', line);
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: processorSlowdown });
    await sleep(500); // The browser's own start is not the page's.
    return use(opened);
  };
  return withPage(setup, slowDown, profile);
}

/** The same at the machine's own speed. */
export async function withPage<Result>(
  setup: BrowserSetup,
  use: (opened: SlowPage & { devtools: CDPSession }) => Promise<Result>,
  profile = newProfile(setup),
): Promise<Result> {
  const browser = await chromium.launchPersistentContext(profile, {
    executablePath: findChromium(),
    viewport: { width: 1280, height: 800 },
    locale: 'pt-BR',
    args: [
      ...chromiumArgs,
      // While a debugger listens, the browser would read a script anew for each error that the script makes.
      '--js-flags=--no-enable-lazy-source-positions',
      `--ignore-certificate-errors-spki-list=${setup.certificate.fingerprint}`,
    ],
  });
  try {
    const page = browser.pages()[0] ?? (await browser.newPage());
    const devtools = await browser.newCDPSession(page);
    const scriptBytes = await countScripts(devtools);
    return await use({ page, scriptBytes, devtools });
  } finally {
    await browser.close();
  }
}

/**
 * How much script, packed, the page needed until it showed an element. Some may come from what the service
 * worker has fetched by then.
 */
export async function scriptUntil(page: Page, selector: string): Promise<string> {
  const bytes = await page.waitForFunction(
    (wanted) =>
      document.querySelector(wanted) &&
      performance
        .getEntriesByType('resource')
        .filter((entry) => entry.name.endsWith('.js'))
        .reduce((sum, entry) => sum + (entry as PerformanceResourceTiming).encodedBodySize, 0),
    selector,
    { timeout: 120_000 },
  );
  return `${Math.round(((await bytes.jsonValue()) ?? Number.NaN) / 1000)} kB`;
}

async function countScripts(devtools: CDPSession) {
  const scripts = new Set<string>();
  let bytes = 0;
  devtools.on('Network.responseReceived', ({ requestId, type, response }) => {
    if (type === 'Script' && !response.fromServiceWorker) scripts.add(requestId);
  });
  devtools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (scripts.has(requestId)) bytes += encodedDataLength;
  });
  await devtools.send('Network.enable');
  return () => bytes;
}
