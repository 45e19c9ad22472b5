import { fileURLToPath } from 'node:url';
import tailwind from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { iconComponents } from '../../../tools/iconsPlugin.ts';

/** Builds the gallery, a page for developers that shows all components (`npm run kit`). Not part of the app. */
export default defineConfig({
  root: fileURLToPath(new URL('.', import.meta.url)),
  plugins: [react(), iconComponents(), tailwind()],
  server: { port: 4700 },
});
