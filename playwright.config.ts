import { defineConfig } from '@playwright/test';
import { chromiumArgs, findChromium } from './tools/chromium.ts';

const isCi = process.env['CI'] !== undefined;

export default defineConfig({
  testDir: 'e2e',
  // Each test has a shop of its own, so they all run side by side.
  fullyParallel: true,
  // A slow machine takes its time; how long things take is measured by `npm run bench`.
  timeout: 300_000,
  expect: { timeout: 30_000 },
  forbidOnly: isCi,
  // What passes only the second time is listed as flaky at the end of the output: mend it next.
  retries: isCi ? 1 : 0,
  reporter: [['list']],
  use: {
    actionTimeout: 60_000,
    locale: 'pt-BR',
    timezoneId: 'America/Sao_Paulo',
    viewport: { width: 1366, height: 768 },
    // Keeping one of every first try would take a good part of the time.
    trace: 'on-first-retry',
    launchOptions: { executablePath: findChromium(), args: chromiumArgs },
  },
});
