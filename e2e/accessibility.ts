import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import type { Page } from '@playwright/test';
import type { Result } from 'axe-core';
import { expect } from './shop.ts';

/** The narrowest phone and the usual shop PC. */
export const screens = {
  phone: { width: 360, height: 800 },
  desktop: { width: 1366, height: 768 },
};

const checker = readFileSync(fileURLToPath(import.meta.resolve('axe-core/axe.min.js')), 'utf8');
const skipped = [
  // It takes initials and count badges for text, although they are hidden from screen readers.
  'label-content-name-mismatch',
  // Menus and tooltips lie outside of every region.
  'region',
].map((rule) => [rule, { enabled: false }]);

/** Checks what is on screen now: names, roles and structure, and the contrast in both themes. */
export async function expectAccessible(page: Page, state: string) {
  await page.emulateMedia({ colorScheme: 'light', reducedMotion: 'reduce' });
  expect.soft(await findFaults(page), state).toEqual([]);
  await page.emulateMedia({ colorScheme: 'dark' });
  expect.soft(await findFaults(page, ['color-contrast']), `${state}, dark`).toEqual([]);
}

async function findFaults(page: Page, only?: string[]): Promise<string[]> {
  // Evaluated, since the page refuses foreign script tags.
  await page.evaluate(`globalThis.axe ?? (() => { ${checker} })()`);
  await standsStill(page);
  const rules = only ? { runOnly: only } : { rules: Object.fromEntries(skipped) };
  const options = JSON.stringify({ ...rules, preload: false, resultTypes: ['violations'] });
  const violations = await page.evaluate<Result[]>(
    `axe.run({ exclude: '[data-base-ui-focus-guard]' }, ${options}).then((all) => all.violations)`,
  );
  return violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html, failureSummary }) => `${id}: ${html}\n${failureSummary}`),
  );
}

/** Waits for everything that fades or moves, except what does so for ever. */
async function standsStill(page: Page) {
  await page.evaluate(async () => {
    const passing = document.getAnimations().filter(({ playState, effect }) => {
      const endsAt = effect?.getComputedTiming().endTime;
      return playState === 'running' && endsAt !== Number.POSITIVE_INFINITY;
    });
    await Promise.allSettled(passing.map(({ finished }) => finished));
  });
}
