import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { crc32 } from 'node:zlib';

/** Folders with all code that can affect how records are filtered, sorted and summed. */
const folders = ['..', '../../packages/contracts/src'];

/** Returns a checksum of the server's code. It is the same on every operating system. */
export function codeChecksum(): number {
  const texts = folders.flatMap((folder) => {
    const path = fileURLToPath(new URL(folder, import.meta.url));
    return readdirSync(path, { recursive: true, encoding: 'utf8' })
      .filter((name) => name.endsWith('.ts'))
      .map((name) => readFileSync(join(path, name), 'utf8').replaceAll('\r', ''));
  });
  // Sorted by content, because the order of the files and the separators in their paths differ between operating
  // systems.
  return crc32(texts.sort().join()) | 0;
}
