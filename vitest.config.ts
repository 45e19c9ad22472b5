import react from '@vitejs/plugin-react';
import { defineConfig } from 'vitest/config';
import { iconComponents } from './tools/iconsPlugin.ts';

export default defineConfig({
  plugins: [react(), iconComponents()],
  test: {
    include: ['{app,packages,local-api}/**/*.test.{ts,tsx}'],
    // Screen tests are told by their ending; the rest needs no page.
    environment: 'node',
    // From version 25 on, Node has a `localStorage` of its own, which hides that of the tests' page.
    execArgv: process.allowedNodeEnvironmentFlags.has('--experimental-webstorage')
      ? ['--no-experimental-webstorage']
      : [],
    setupFiles: './packages/ui/src/testing.ts',
    // A busy machine takes its time.
    testTimeout: 120_000,
    hookTimeout: 120_000,
  },
});
