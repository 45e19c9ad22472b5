import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Db } from './database.ts';

const algorithm = 'aes-256-gcm';
const keys = new WeakMap<Db, Buffer>();

/**
 * Chooses the key of what must be read again, such as the secrets of authenticator apps. It is never in the
 * database, so that a copy of that opens nothing. Without one of its own, the shop gets a key in a file beside it.
 */
export function holdKey(db: Db, place: string, ownKey: string | undefined) {
  const key = ownKey || (place === 'memory' ? randomBytes(32) : keyIn(place));
  keys.set(db, createHash('sha256').update(key).digest());
}

function keyIn(folder: string): string {
  const file = join(folder, 'torvi.key');
  if (!existsSync(file))
    writeFileSync(file, randomBytes(32).toString('base64url'), { mode: 0o600 });
  return readFileSync(file, 'utf8');
}

export function encrypt(db: Db, secret: string): string {
  const start = randomBytes(12);
  const cipher = createCipheriv(algorithm, keyOf(db), start);
  const content = Buffer.concat([cipher.update(secret, 'utf8'), cipher.final()]);
  return [start, cipher.getAuthTag(), content].map((part) => part.toString('base64url')).join('.');
}

/** Nothing where the text was encrypted with another key. */
export function decrypt(db: Db, text: string): string | undefined {
  const [start, tag, content] = text.split('.').map((part) => Buffer.from(part, 'base64url'));
  if (!start || !tag || !content) return undefined;
  try {
    const decipher = createDecipheriv(algorithm, keyOf(db), start, { authTagLength: 16 });
    decipher.setAuthTag(tag);
    return decipher.update(content, undefined, 'utf8') + decipher.final('utf8');
  } catch {
    return undefined;
  }
}

function keyOf(db: Db): Buffer {
  const key = keys.get(db);
  if (!key) throw new Error('No key was chosen for this database');
  return key;
}
