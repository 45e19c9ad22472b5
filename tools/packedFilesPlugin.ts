/*
 * Compresses the finished build: once the config is resolved it remembers the output folder, then
 * reads that folder at any depth.
 */
import { readdirSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';
import type { Plugin } from 'vite';

/**
 * The `$` keeps out copies such as `index.js.br`, so none is compressed twice.
 */
const packs = /\.(js|css|html|svg|wasm|webmanifest)$/;

/** Writes a brotli-compressed copy, such as `index.js.br`, next to each text file of the build. */
export function packedFiles(): Plugin {
  let folder = '';
  return {
    name: 'torvi:packed-files',
    apply: 'build',
    configResolved(config) {
      folder = config.build.outDir;
    },
    // Runs after the bundle is written, so files that other plugins emit, such as `sw.js`, are on
    // disk by then.
    async closeBundle() {
      const compress = promisify(brotliCompress);
      const files = readdirSync(folder, { recursive: true, encoding: 'utf8' });
      await Promise.all(
        files
          .filter((name) => packs.test(name))
          .map(async (name) => {
            const path = join(folder, name);
            await writeFile(`${path}.br`, await compress(await readFile(path)));
          }),
      );
    },
  };
}
