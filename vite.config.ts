import { fileURLToPath } from 'node:url';
import tailwind from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import icons from 'unplugin-icons/vite';
import { defineConfig } from 'vite';
import { packedFiles } from './tools/packedFilesPlugin.ts';
import { serviceWorker } from './tools/serviceWorkerPlugin.ts';

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));

export default defineConfig({
  root: here('public'),
  publicDir: here('public/static'),
  envDir: here('.'),
  plugins: [
    // Memoisation pays where screens are large; elsewhere it only makes the first script heavier.
    react({ compiler: { sources: ['/app/features/'] } }),
    icons({ compiler: 'jsx', jsx: 'react', scale: 1.25 }),
    tailwind(),
    serviceWorker(here('app/shell/serviceWorker/worker.ts')),
    packedFiles(),
  ],
  build: {
    outDir: here('dist'),
    emptyOutDir: true,
    modulePreload: { polyfill: false },
    // What starts the app comes in one file, and the frame of the signed-in app in another. By itself
    // that falls into ever more pieces with each screen, and every file costs an old phone time.
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            { name: 'app', tags: ['$initial'], priority: 3 },
            { name: 'welcome', test: /ShopPicture\.tsx$/, priority: 3 },
            { name: 'frame', test: /SignedInApp\.tsx$/, priority: 2 },
            {
              name: 'shared',
              minShareCount: 2,
              entriesAware: true,
              entriesAwareMergeThreshold: 4000,
              priority: 1,
            },
          ],
        },
      },
    },
  },
});
