import react from '@vitejs/plugin-react';
import { defineConfig } from 'vitest/config';
import { iconComponents } from './tools/iconsPlugin.ts';

export default defineConfig({
  plugins: [react(), iconComponents()],
  test: {
    include: ['{app,packages,local-api}/**/*.test.{ts,tsx}'],
    // Tests of components choose a DOM environment themselves.
    environment: 'node',
    // Since version 25, Node has its own `localStorage`, which would hide the one of the test environment.
    execArgv: process.allowedNodeEnvironmentFlags.has('--experimental-webstorage')
      ? ['--no-experimental-webstorage']
      : [],
    setupFiles: './packages/ui/src/testing.ts',
    // Long timeouts, so that tests also pass on a slow machine.
    testTimeout: 120_000,
    hookTimeout: 120_000,
  },
});
