import { existsSync, statSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { extname, join, sep } from 'node:path';
import type { Context } from 'hono';

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.webp': 'image/webp',
  '.jpg': 'image/jpeg',
  '.woff2': 'font/woff2',
  '.wasm': 'application/wasm',
  '.webmanifest': 'application/manifest+json',
};

/** Content security policy: scripts and styles may come from this origin only. The barcode reader needs WebAssembly. */
const securityPolicy = [
  "default-src 'none'",
  "script-src 'self' 'wasm-unsafe-eval'",
  "style-src 'self'",
  "img-src 'self' data: blob:",
  "font-src 'self'",
  "media-src 'self' blob:",
  "connect-src 'self'",
  "manifest-src 'self'",
  "worker-src 'self'",
  "frame-src 'self' blob:",
  "base-uri 'none'",
  "form-action 'self'",
  "frame-ancestors 'none'",
].join('; ');

/** Serves the built app. Paths without a file return `index.html`, because they belong to the app's own pages. */
export function serveApp(folder: string) {
  return async (c: Context): Promise<Response> => {
    const file = fileIn(folder, c.req.path);
    if (!file && extname(c.req.path) !== '') return c.notFound();
    return send(c, file ?? fileIn(folder, 'index.html'));
  };
}

/** Serves the files of a folder under the URL path `address`. */
export function serveFiles(folder: string, address: string) {
  return async (c: Context): Promise<Response> =>
    send(c, fileIn(folder, c.req.path.slice(address.length)));
}

/**
 * Returns where a requested file is on the disk. Undefined: it doesn't exist. The path isn't URL-decoded, because our
 * file names have no special characters.
 */
function fileIn(folder: string, path: string): string | undefined {
  const wanted = placeIn(folder, path);
  // `existsSync` comes first, because `statSync` throws an error for invalid file names.
  return wanted && existsSync(wanted) && statSync(wanted).isFile() ? wanted : undefined;
}

/**
 * Returns the place on the disk for a URL path. Undefined: the place would be outside the folder. Windows treats `\` as
 * a separator too.
 */
export function placeIn(folder: string, path: string, rules = { join, sep }): string | undefined {
  const wanted = rules.join(folder, path);
  return wanted.startsWith(rules.join(folder, rules.sep)) ? wanted : undefined;
}

async function send(c: Context, path: string | undefined): Promise<Response> {
  if (!path) return c.notFound();
  const type = types[extname(path)] ?? 'application/octet-stream';
  const neverChanges = /-[\w-]{8}\.\w+$/.test(path);
  const headers = {
    'content-type': type,
    'cache-control': neverChanges ? 'public, max-age=31536000, immutable' : 'no-cache',
    'x-content-type-options': 'nosniff',
    'referrer-policy': 'same-origin',
    ...(type.startsWith('text/html') && { 'content-security-policy': securityPolicy }),
  };
  // The build saves a compressed copy (`.br`) beside each text file.
  const packed = c.req.header('accept-encoding')?.includes('br') && `${path}.br`;
  if (!packed || !existsSync(packed))
    return c.body(new Uint8Array(await readFile(path)), 200, headers);
  const content = new Uint8Array(await readFile(packed));
  return c.body(content, 200, { ...headers, 'content-encoding': 'br' });
}
