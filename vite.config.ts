import { fileURLToPath } from 'node:url';
import tailwind from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { iconComponents } from './tools/iconsPlugin.ts';
import { leanRouter } from './tools/leanRouterPlugin.ts';
import { packedFiles } from './tools/packedFilesPlugin.ts';
import { serviceWorker } from './tools/serviceWorkerPlugin.ts';

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));

export default defineConfig({
  root: here('public'),
  publicDir: here('public/static'),
  envDir: here('.'),
  plugins: [
    // Memoised code is half as long again: only functions that say 'use memo' are worth it.
    react({ compiler: { compilationMode: 'annotation', sources: ['/app/features/'] } }),
    iconComponents(),
    leanRouter(),
    tailwind(),
    serviceWorker(here('app/shell/serviceWorker/worker.ts')),
    packedFiles(),
  ],
  build: {
    outDir: here('dist'),
    emptyOutDir: true,
    modulePreload: { polyfill: false },
    // What starts the app comes in one file, the frame of the signed-in app in another, then what most
    // screens share and what those of the counter do. By itself that falls into ever more pieces with
    // each screen, and every file costs an old phone time.
    rolldownOptions: {
      output: {
        // Every file that opens others lists them: short names, and no list of users in those that many share.
        chunkFileNames: ({ name }) =>
          name.startsWith('shared') ? 'assets/[hash].js' : 'assets/[name]-[hash].js',
        codeSplitting: {
          groups: [
            { name: 'app', tags: ['$initial'], priority: 3 },
            { name: 'frame', test: /SignedInApp\.tsx$/, priority: 2 },
            {
              // Lists and forms. The counter, which opens first in the morning, does without.
              name: 'pages',
              test: /(ui\/src\/(forms|lists|fields\/(?!Search)|choices\/Switch|feedback\/(Notice|List)|layout\/BottomBar)|app\/core\/(form\/|page\/(Load|Read|HeaderAction)))/,
              minShareCount: 8,
              priority: 1.6,
            },
            {
              name: 'kit',
              test: /(packages\/ui\/src|contracts\/src\/(format|dates|sales|money)|app\/core|icons\/ph)\//,
              minShareCount: 8,
              priority: 1.5,
            },
            {
              name: 'counter',
              test: /features\/pos\/(cart|catalog|tiles|feedback)\//,
              minShareCount: 2,
              priority: 1.3,
            },
            {
              name: 'shared',
              minShareCount: 2,
              entriesAware: true,
              entriesAwareMergeThreshold: 1500,
              priority: 1,
            },
          ],
        },
      },
    },
  },
});
