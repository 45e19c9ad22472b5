import { createHash, randomBytes, scrypt, scryptSync, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { runInQueue } from '../server/runInQueue.ts';

const scryptBeside = promisify<string, Buffer, number, Buffer>(scrypt);
const keyLength = 32;

/** One after another: hashing shares its few threads with the reading of files, for which pages wait. */
function deriveKey(password: string, salt: Buffer): Promise<Buffer> {
  return runInQueue('passwords', () => scryptBeside(plain(password), salt, keyLength));
}

/** A slow hash, made beside the main thread: others are served meanwhile. */
export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  return written(salt, await deriveKey(password, salt));
}

/** For shops that are filled before anybody is served. */
export function hashPasswordSync(password: string): string {
  const salt = randomBytes(16);
  return written(salt, scryptSync(plain(password), salt, keyLength));
}

export async function isPassword(password: string, hash: string): Promise<boolean> {
  const [salt = '', key = ''] = hash.split(':').map((part) => Buffer.from(part, 'base64'));
  const derived = await deriveKey(password, Buffer.from(salt));
  return timingSafeEqual(derived, Buffer.from(key));
}

/** For the long random texts of sessions and links, which need no slow hash. */
export function hashToken(token: string): string {
  return createHash('sha256').update(token).digest('base64url');
}

export function newToken(): string {
  return randomBytes(32).toString('base64url');
}

const plain = (password: string) => password.normalize('NFKC');
const written = (...parts: Buffer[]) => parts.map((part) => part.toString('base64')).join(':');
