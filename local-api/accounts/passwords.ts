import { createHash, randomBytes, scrypt, scryptSync, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { runInQueue } from '../server/runInQueue.ts';

const scryptBeside = promisify<string, Buffer, number, Buffer>(scrypt);
const keyLength = 32;

/**
 * Calculates only one hash at a time. Node.js uses the same few threads to read files, so several hashes at once would
 * delay other requests.
 *
 * `requester`: id or e-mail address of the user. For a new user with an invitation, id of the store. Each requester has
 * a queue, and only the first hash of each queue joins the common one. Many requests of one requester therefore don't
 * delay the others.
 */
function deriveKey(password: string, salt: Buffer, requester: string): Promise<Buffer> {
  return runInQueue(`passwords of ${requester}`, () =>
    runInQueue('passwords', () => scryptBeside(plain(password), salt, keyLength)),
  );
}

/**
 * Hashes a password. This is slow on purpose, against guessing, and runs on another thread, so the server keeps
 * answering.
 */
export async function hashPassword(password: string, requester: string): Promise<string> {
  const salt = randomBytes(16);
  return written(salt, await deriveKey(password, salt, requester));
}

/**
 * Hashes a password and blocks the server meanwhile. Only for data that is created before the server takes requests.
 */
export function hashPasswordSync(password: string): string {
  const salt = randomBytes(16);
  return written(salt, scryptSync(plain(password), salt, keyLength));
}

export async function isPassword(
  password: string,
  hash: string,
  requester: string,
): Promise<boolean> {
  const [salt = '', key = ''] = hash.split(':').map((part) => Buffer.from(part, 'base64'));
  const derived = await deriveKey(password, Buffer.from(salt), requester);
  return timingSafeEqual(derived, Buffer.from(key));
}

/** Hashes the token of a session or link. A fast hash is safe here, because tokens are long and random. */
export function hashToken(token: string): string {
  return createHash('sha256').update(token).digest('base64url');
}

export function newToken(): string {
  return randomBytes(32).toString('base64url');
}

const plain = (password: string) => password.normalize('NFKC');
const written = (...parts: Buffer[]) => parts.map((part) => part.toString('base64')).join(':');
