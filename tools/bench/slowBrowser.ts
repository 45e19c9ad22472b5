import { setTimeout as sleep } from 'node:timers/promises';
import { type CDPSession, chromium, type Page } from '@playwright/test';
import { chromiumArgs, findChromium } from '../chromium.ts';
import type { Certificate } from './webHost.ts';

const processorSlowdown = 4;
/** 1.6 Mbit/s with 150 ms round trip. */
const line = {
  offline: false,
  latency: 150,
  downloadThroughput: 1.6e6 / 8,
  uploadThroughput: 750e3 / 8,
};

export interface SlowPage {
  page: Page;
  /** Bytes of script that crossed the line so far, as they were packed. */
  scriptBytes: () => number;
}

/** Gives a page as an old PC or a cheap phone would show it. The profile keeps what earlier visits saved. */
export function withSlowPage<Result>(
  profile: string,
  certificate: Certificate,
  use: (slow: SlowPage) => Promise<Result>,
): Promise<Result> {
  return withPage(profile, certificate, async (opened) => {
    const { devtools } = opened;
    await devtools.send('Network.emulateNetworkConditions', line);
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: processorSlowdown });
    await sleep(500); // The browser's own start is not the page's.
    return use(opened);
  });
}

/** The same at the machine's own speed. */
export async function withPage<Result>(
  profile: string,
  certificate: Certificate,
  use: (opened: SlowPage & { devtools: CDPSession }) => Promise<Result>,
): Promise<Result> {
  const browser = await chromium.launchPersistentContext(profile, {
    executablePath: findChromium(),
    viewport: { width: 1280, height: 800 },
    locale: 'pt-BR',
    args: [...chromiumArgs, `--ignore-certificate-errors-spki-list=${certificate.fingerprint}`],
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

/** How much script the page has asked for, packed. Some may come from what the service worker fetched. */
export async function scriptSize(page: Page): Promise<string> {
  const bytes = await page.evaluate(() =>
    performance
      .getEntriesByType('resource')
      .filter((entry) => entry.name.endsWith('.js'))
      .reduce((sum, entry) => sum + (entry as PerformanceResourceTiming).encodedBodySize, 0),
  );
  return `${Math.round(bytes / 1000)} kB`;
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
