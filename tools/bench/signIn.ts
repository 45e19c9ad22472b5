import { setTimeout as sleep } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import type { Page } from '@playwright/test';
import { median, type Report } from './figures.ts';
import { type BrowserSetup, newProfile, type SlowPage, withSlowPage } from './slowBrowser.ts';

interface Site {
  name: string;
  address: string;
}

interface Visit {
  typingMs: number;
  scriptBytes: number;
}

const runs = 5;
const pageScript = fileURLToPath(new URL('noteFirstLetter.js', import.meta.url));

/**
 * Measures how long the sign-in page takes until its first field accepts typing, on a first and on a second visit. A
 * minimal React page is measured for comparison.
 */
export async function benchSignIn(
  app: string,
  yardstick: string,
  setup: BrowserSetup,
): Promise<Report> {
  const sites: Site[] = [
    { name: 'página React mínima', address: yardstick },
    { name: '/entrar', address: `${app}/entrar` },
  ];
  const visits = new Map(
    sites.map((site) => [site, { first: [] as Visit[], second: [] as Visit[] }]),
  );

  // The pages are measured in turns, because the machine's speed varies. The first round isn't measured, because the
  // server still compresses its files.
  for (let run = 0; run <= runs; run++) {
    for (const site of sites) {
      const profile = newProfile(setup);
      const first = await visit(site, setup, profile);
      if (run === 0) continue;
      const second = await visit(site, setup, profile);
      visits.get(site)?.first.push(first);
      visits.get(site)?.second.push(second);
    }
  }

  const rows = (['first', 'second'] as const).flatMap((time) => {
    const typing = (site: Site) =>
      median(visits.get(site)?.[time].map((each) => each.typingMs) ?? []);
    const [floor] = sites;
    return sites.map((site) => ({
      what: `${time === 'first' ? '1ª visita' : '2ª visita'}: ${site.name}`,
      ms: Math.round(typing(site)),
      ratio: floor ? (typing(site) / typing(floor)).toFixed(2) : '',
      'script kB': Math.round(
        median(visits.get(site)?.[time].map((each) => each.scriptBytes) ?? []) / 1000,
      ),
    }));
  });
  return { title: 'Tempo até o primeiro campo aceitar digitação', rows };
}

export async function visit(site: Site, setup: BrowserSetup, profile: string): Promise<Visit> {
  const look = async ({ page, scriptBytes }: SlowPage) => {
    await page.addInitScript({ path: pageScript });
    await page.goto(site.address, { waitUntil: 'commit', timeout: 60_000 });
    const typingMs = await firstLetter(page);
    // Waits for files that the page loads in the background, so that they are counted too.
    await page.waitForLoadState('networkidle');
    await sleep(1_000);
    await page.evaluate(async () => {
      if (await navigator.serviceWorker.getRegistration()) await navigator.serviceWorker.ready;
    });
    return { typingMs, scriptBytes: scriptBytes() };
  };
  return withSlowPage(setup, look, profile);
}

async function firstLetter(page: Page): Promise<number> {
  const handle = await page.waitForFunction(() => window.firstLetterMs, null, { timeout: 60_000 });
  return (await handle.jsonValue()) ?? Number.NaN;
}

declare global {
  interface Window {
    firstLetterMs?: number;
  }
}
