import { defineConfig } from '@playwright/test';
import { chromiumArgs, findChromium } from './tools/chromium.ts';

export default defineConfig({
  testDir: 'e2e',
  // Tests can run in parallel, since each one has its own store.
  fullyParallel: true,
  // Long timeouts, so that tests also pass on a slow machine. Speed is measured by `npm run bench`.
  timeout: 300_000,
  expect: { timeout: 30_000 },
  forbidOnly: process.env['CI'] !== undefined,
  // A test that passes only on the second try is reported as flaky.
  retries: 1,
  reporter: [['list']],
  use: {
    actionTimeout: 60_000,
    locale: 'pt-BR',
    timezoneId: 'America/Sao_Paulo',
    viewport: { width: 1366, height: 768 },
    // Traces only for retries, since recording them slows down all tests.
    trace: 'on-first-retry',
    launchOptions: { executablePath: findChromium(), args: chromiumArgs },
  },
});
