import { fileURLToPath } from 'node:url';
import tailwind from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { iconComponents } from './tools/iconsPlugin.ts';
import { leanRouter } from './tools/leanRouterPlugin.ts';
import { oldestBrowsers } from './tools/oldestBrowsers.ts';
import { packedFiles } from './tools/packedFilesPlugin.ts';
import { plainScripts } from './tools/plainScriptsPlugin.ts';
import { serviceWorker } from './tools/serviceWorkerPlugin.ts';

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));

/**
 * What the counter shares with other screens. Without a place here it goes into the counter's own file, and
 * they have to fetch that; what the counter doesn't use makes it slower to open.
 */
const kitOfCounter = new RegExp(
  [
    'ui/src/(choices/(Chip|PillTabs|Segmented|Quantity)|fields/Search|device/vibrate|identity|motion)',
    'ui/src/(figures/(Animated|count|format)|illustrations/IlloOpenBox)',
    'contracts/src/(sales|products/units|format/quantities|orders/status)',
    'icons/ph/(barcode|dots|list-b|magn|minus|plus|trash|user|x)',
    'compiler-runtime',
  ].join('|'),
);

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
    plainScripts(),
    serviceWorker(here('app/shell/serviceWorker/worker.ts')),
    packedFiles(),
  ],
  build: {
    outDir: here('dist'),
    emptyOutDir: true,
    target: Object.entries(oldestBrowsers).map((browser) => browser.join('')),
    modulePreload: { polyfill: false },
    // What starts the app comes in one file, the frame of the signed-in app in another, and the counter, which
    // opens first in the morning, in a third. By itself that falls into ever more pieces with each screen, and
    // every file costs an old phone time.
    rolldownOptions: {
      // Limits that screens share with schemas are plain numbers, and no exports of the first files.
      optimization: { inlineConst: { mode: 'all' } },
      output: {
        // No list of users in the names of files that many share.
        chunkFileNames: ({ name }) =>
          name.startsWith('shared') ? 'assets/s-[hash].js' : 'assets/[name]-[hash].js',
        codeSplitting: {
          groups: [
            { name: 'app', tags: ['$initial'], priority: 3 },
            { name: 'frame', test: /SignedInApp\.tsx$/, priority: 2 },
            { name: 'kit', test: kitOfCounter, minShareCount: 2, priority: 1.7 },
            { name: 'counter', test: /SellPage\.tsx$/, priority: 1.6 },
            {
              // Lists and forms.
              name: 'pages',
              test: /(packages\/ui\/src|contracts\/src\/(format|dates|money)|app\/core|icons\/ph)\//,
              minShareCount: 8,
              priority: 1.5,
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
