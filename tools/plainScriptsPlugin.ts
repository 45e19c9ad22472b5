import { readFileSync } from 'node:fs';
import { basename } from 'node:path';
import { fileURLToPath } from 'node:url';
import { type Plugin, transformWithOxc } from 'vite';

const loader = fileURLToPath(new URL('./scriptLoader.ts', import.meta.url));

/**
 * Builds the app from plain scripts instead of modules. Chromium keeps what it has compiled of both, but uses that
 * for plain scripts only: with modules an old PC compiles the whole app anew each morning.
 */
export function plainScripts(): Plugin {
  return {
    name: 'torvi:plain-scripts',
    apply: 'build',
    enforce: 'post',
    config: () => ({
      build: {
        // The loader fetches no style sheets.
        cssCodeSplit: false,
        rolldownOptions: {
          output: { format: 'cjs', exports: 'named' },
          checks: { emptyImportMeta: false },
        },
      },
    }),
    load: {
      order: 'pre',
      // The app's own loader fetches what a file needs: nothing is left for Vite's to do.
      handler: (id) =>
        id.endsWith('vite/preload-helper.js')
          ? 'export const __vitePreload = (load) => load();'
          : null,
    },
    async renderChunk(code, { fileName, isEntry }, _, { chunks }) {
      /** The files that must be there before one can run, and itself. The entry always is. */
      const neededBy = (file: string, ...way: string[]): string[] => {
        // Happens when a piece of one area is imported by another that it needs itself: move that piece.
        if (way.includes(file)) this.error(`Files need each other: ${[file, ...way].join(' ← ')}`);
        const { isEntry, imports = [] } = chunks[file] ?? {};
        return isEntry ? [] : [file, ...imports.flatMap((each) => neededBy(each, file, ...way))];
      };
      const nameOf = (file: string) => JSON.stringify(basename(file));

      const body = code
        .replace(/Promise\.resolve\(\)\.then\(\(\) => require\("\.\/(.+?)"\)\)/g, (_, name) => {
          const files = neededBy(fileName.replace(basename(fileName), name));
          return `torvi.load(${[...new Set(files)].map(nameOf).join()})`;
        })
        .replaceAll('require("./', 'require("');
      const file = `torvi.add(${nameOf(fileName)}, (function (require, exports) { "use strict"; ${body}\n}));`;
      if (!isEntry) return { code: file, map: null };

      const start = await transformWithOxc(readFileSync(loader, 'utf8'), loader);
      return { code: `${start.code}\n${file}\ntorvi.run(${nameOf(fileName)});`, map: null };
    },
    transformIndexHtml: {
      order: 'post',
      handler: (html) => html.replace(/type="module" crossorigin(?= src)/, 'defer'),
    },
  };
}
