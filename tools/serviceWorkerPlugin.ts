import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type Plugin, transformWithOxc } from 'vite';

/**
 * Files that the service worker doesn't load in advance: source maps, WebAssembly and fonts for characters that
 * Portuguese doesn't use.
 */
const leftOut = /\.map$|\.wasm$|-(cyrillic|vietnamese|latin-ext)/;

/** Builds `sw.js` with a list of all files to cache. Its version is a hash of their contents. */
export function serviceWorker(source: string): Plugin {
  let publicDir = '';
  return {
    name: 'torvi:service-worker',
    apply: 'build',
    enforce: 'post',
    configResolved(config) {
      publicDir = config.publicDir;
    },
    async generateBundle(_, bundle) {
      const contents = new Map<string, string | Uint8Array>();
      for (const file of Object.values(bundle)) {
        contents.set(file.fileName, file.type === 'chunk' ? file.code : file.source);
      }
      for (const name of readdirSync(publicDir)) {
        contents.set(name, readFileSync(join(publicDir, name)));
      }

      const files = [...contents.keys()].filter((name) => !leftOut.test(name)).sort();
      const hash = createHash('sha256');
      for (const name of files) hash.update(name).update(contents.get(name) ?? '');

      const define = {
        __VERSION__: JSON.stringify(hash.digest('hex').slice(0, 12)),
        __FILES__: JSON.stringify(files.map((name) => `/${name}`)),
      };
      const { code } = await transformWithOxc(readFileSync(source, 'utf8'), source, { define });
      this.emitFile({
        type: 'asset',
        fileName: 'sw.js',
        source: code.replace(/^export \{\};?$/m, ''),
      });
    },
  };
}
