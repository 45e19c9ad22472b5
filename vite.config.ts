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
 * Modules that the counter shares with other pages. They get a file of their own, so that other pages don't have to
 * load the whole counter. Modules that the counter doesn't use would slow down its start.
 */
const kitOfCounter = new RegExp(
  [
    'ui/src/(choices/(Chip|PillTabs|Segmented|Quantity)|fields/Search|device/vibrate|identity|motion)',
    'ui/src/(figures/(Animated|count|format)|illustrations/IlloOpenBox)',
    'contracts/src/(sales|products/(price|units)|format/quantities|orders/status)',
    'icons/ph/(barcode|dots|list-b|magn|minus|plus|trash|user|x)',
    'compiler-runtime',
  ].join('|'),
);

export default defineConfig({
  root: here('public'),
  publicDir: here('public/static'),
  envDir: here('.'),
  plugins: [
    // The React compiler makes code about 50% larger, so it is used only for functions with 'use memo'.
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
    // Three files for the start: the app's first code, the frame of the signed-in app, and the counter, which most
    // stores open first. Without these groups, the build would create more and more small files, each of which costs
    // time on an old phone.
    rolldownOptions: {
      // Inlines constants such as length limits, so that pages don't have to import them from the first files.
      optimization: { inlineConst: { mode: 'all' } },
      output: {
        // Short names for shared files, instead of a list of all modules that use them.
        chunkFileNames: ({ name }) =>
          name.startsWith('shared') ? 'assets/s-[hash].js' : 'assets/[name]-[hash].js',
        codeSplitting: {
          groups: [
            { name: 'app', tags: ['$initial'], priority: 3 },
            { name: 'frame', test: /SignedInApp\.tsx$/, priority: 2 },
            { name: 'kit', test: kitOfCounter, minShareCount: 2, priority: 1.7 },
            { name: 'counter', test: /SellPage\.tsx$/, priority: 1.6 },
            {
              // Modules that most pages with lists and forms use.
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
