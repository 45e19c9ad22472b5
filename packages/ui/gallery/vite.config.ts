import { fileURLToPath } from 'node:url';
import tailwind from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import icons from 'unplugin-icons/vite';
import { defineConfig } from 'vite';

/** The kit's own page, for developers: `npm run kit`. It is no part of the app. */
export default defineConfig({
  root: fileURLToPath(new URL('.', import.meta.url)),
  plugins: [react(), icons({ compiler: 'jsx', jsx: 'react', scale: 1.25 }), tailwind()],
  server: { port: 4700 },
});
