import { mkdtempSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { type CDPSession, chromium, type Page } from '@playwright/test';
import { chromiumArgs, findChromium } from '../chromium.ts';
import type { Certificate } from './webHost.ts';

export const processorSlowdown = 4;
/** Connection of 1.6 Mbit/s with a latency of 150 ms. */
const line = {
  offline: false,
  latency: 150,
  downloadThroughput: 1.6e6 / 8,
  uploadThroughput: 750e3 / 8,
};

export interface BrowserSetup {
  /** Folder for temporary files. It is deleted after the benchmarks. */
  folder: string;
  certificate: Certificate;
}

/** Creates an empty browser profile. It keeps cache and storage between visits. */
export const newProfile = ({ folder }: BrowserSetup) => mkdtempSync(join(folder, 'profile-'));

export interface SlowPage {
  page: Page;
  /** Returns the compressed size of all scripts loaded so far, in bytes. */
  scriptBytes: () => number;
}

/**
 * Opens a page with a slow processor and connection, as on an old PC or cheap phone. Without `profile`, it is a first
 * visit.
 */
export function withSlowPage<Result>(
  setup: BrowserSetup,
  use: (slow: SlowPage) => Promise<Result>,
  profile?: string,
): Promise<Result> {
  const slowDown = async (opened: SlowPage & { devtools: CDPSession }) => {
    const { devtools } = opened;
    await devtools.send('Network.emulateNetworkConditions', line);
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: processorSlowdown });
    await sleep(500); // Waits until the browser itself has finished starting.
    return use(opened);
  };
  return withPage(setup, slowDown, profile);
}

/** Opens a page without slowing down processor or connection. */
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
      // With DevTools connected, the browser would otherwise parse a script again for each error object that the script
      // creates.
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
 * Returns the compressed size of all scripts that the page had loaded when the element appeared. Scripts that the
 * service worker loaded in the meantime may be included.
 */
export async function scriptSizeUntil(page: Page, selector: string): Promise<string> {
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
