import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { refuse } from '../server/refusal.ts';
import type { Db } from './database.ts';

const algorithm = 'aes-256-gcm';
const keys = new WeakMap<Db, Buffer>();

/**
 * Sets the key that encrypts stored secrets, such as those of authenticator apps. The key is never in the database, so
 * a copy of the database reveals no secrets.
 *
 * Without `ownKey`, the key is in a file beside the database. That file is created only while there are no secrets,
 * because existing secrets can't be read with a new key.
 */
export function setUpEncryptionKey(
  db: Db,
  place: string,
  ownKey: string | undefined,
  secrets: readonly string[],
) {
  const stored = ownKey || (place === 'memory' ? newKey() : keyIn(place, secrets.length === 0));
  const isRight = (key: string) => {
    keys.set(db, createHash('sha256').update(key).digest());
    return secrets.every((secret) => decrypt(db, secret) !== undefined);
  };
  // Many editors add a line break to the key when they save it.
  if (stored && [stored.trim(), stored].some(isRight)) return;
  console.error(`
Os segredos da verificação em duas etapas em ${place} foram gravados com outra chave, e os códigos dos apps não podem ser conferidos.
Coloque o torvi.key anterior de volta nessa pasta, ou a chave anterior em TORVI_SECRET_KEY.`);
}

function keyIn(folder: string, mayBeNew: boolean): string | undefined {
  const file = join(folder, 'torvi.key');
  if (existsSync(file)) return readFileSync(file, 'utf8');
  if (!mayBeNew) return undefined;
  const key = newKey();
  writeFileSync(file, key, { mode: 0o600 });
  return key;
}

const newKey = () => randomBytes(32).toString('base64url');

export function encrypt(db: Db, secret: string): string {
  const start = randomBytes(12);
  const cipher = createCipheriv(algorithm, keyOf(db), start);
  const content = Buffer.concat([cipher.update(secret, 'utf8'), cipher.final()]);
  return [start, cipher.getAuthTag(), content].map((part) => part.toString('base64url')).join('.');
}

/** Decrypts a text. Undefined: it was encrypted with another key. */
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
  if (!key) throw refuse.unprocessable('Falta a chave do servidor. Avise quem cuida dele.');
  return key;
}
