import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import type { Page } from '@playwright/test';
import type { Result } from 'axe-core';
import { expect } from './shop.ts';

/** Screen sizes of the narrowest phone and of the most common PC in stores. */
export const screens = {
  phone: { width: 360, height: 800 },
  desktop: { width: 1366, height: 768 },
};

const checker = readFileSync(fileURLToPath(import.meta.resolve('axe-core/axe.min.js')), 'utf8');
const skipped = [
  // This rule counts initials and badges as visible text of a control, although they are hidden from screen readers.
  'label-content-name-mismatch',
  // This rule reports menus and tooltips, because they are outside of all landmarks.
  'region',
].map((rule) => [rule, { enabled: false }]);

/** Checks the current page with axe-core: names, roles and structure in the light theme, contrast in both themes. */
export async function expectAccessible(page: Page, state: string) {
  await page.emulateMedia({ colorScheme: 'light', reducedMotion: 'reduce' });
  expect.soft(await findFaults(page), state).toEqual([]);
  await page.emulateMedia({ colorScheme: 'dark' });
  expect.soft(await findFaults(page, ['color-contrast']), `${state}, dark`).toEqual([]);
}

async function findFaults(page: Page, only?: string[]): Promise<string[]> {
  // Evaluated as text, since the page's security policy blocks added script tags.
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

/** Waits until all animations have ended, except endless ones. */
async function standsStill(page: Page) {
  await page.evaluate(async () => {
    const passing = document.getAnimations().filter(({ playState, effect }) => {
      const endsAt = effect?.getComputedTiming().endTime;
      return playState === 'running' && endsAt !== Number.POSITIVE_INFINITY;
    });
    await Promise.allSettled(passing.map(({ finished }) => finished));
  });
}
