import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { crc32 } from 'node:zlib';

/** Everything that can have a say in how records are found and added up. */
const folders = ['..', '../../packages/contracts/src'];

/** A number that changes with the code of the server. It is the same on every system. */
export function codeMark(): number {
  const texts = folders.flatMap((folder) => {
    const path = fileURLToPath(new URL(folder, import.meta.url));
    return readdirSync(path, { recursive: true, encoding: 'utf8' })
      .filter((name) => name.endsWith('.ts'))
      .map((name) => readFileSync(join(path, name), 'utf8').replaceAll('\r', ''));
  });
  // Sorted by what they say: systems list and write the names of files in their own ways.
  return crc32(texts.sort().join()) | 0;
}
