import { readFileSync } from 'node:fs';
import { basename } from 'node:path';
import { fileURLToPath } from 'node:url';
import { type Plugin, transformWithOxc } from 'vite';

const loader = fileURLToPath(new URL('./scriptLoader.ts', import.meta.url));

/**
 * Builds classic scripts instead of modules. Chromium caches the compiled code of both, but uses the cache only for
 * classic scripts. With modules, an old PC would compile the whole app again every morning.
 */
export function plainScripts(): Plugin {
  return {
    name: 'torvi:plain-scripts',
    apply: 'build',
    enforce: 'post',
    config: () => ({
      build: {
        // Puts all styles into one file, which the page itself loads, because the script loader can only load scripts.
        cssCodeSplit: false,
        rolldownOptions: {
          output: { format: 'cjs', exports: 'named' },
          checks: { emptyImportMeta: false },
        },
      },
    }),
    load: {
      order: 'pre',
      // Replaces Vite's preload function, since the script loader already loads all files that a file needs.
      handler: (id) =>
        id.endsWith('vite/preload-helper.js')
          ? 'export const __vitePreload = (load) => load();'
          : null,
    },
    async renderChunk(code, { fileName, isEntry }, _, { chunks }) {
      /**
       * Returns a file and all files that it imports, directly or through other files. The entry file is left out,
       * because it is always loaded.
       */
      const neededBy = (file: string, ...way: string[]): string[] => {
        // Two files import each other, directly or through others. To solve this, move the shared code to another file.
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
