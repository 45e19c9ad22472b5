import react from '@vitejs/plugin-react';
import icons from 'unplugin-icons/vite';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  plugins: [react(), icons({ compiler: 'jsx', jsx: 'react' })],
  test: {
    include: ['{app,packages,local-api}/**/*.test.{ts,tsx}'],
    // Screen tests are told by their ending; the rest needs no page.
    environment: 'node',
    setupFiles: './packages/ui/src/testing.ts',
  },
});
