import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';

const alphabet = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567';
const stepSeconds = 30;

/** Creates a random secret in Base32, the format that authenticator apps read. */
export function newTotpSecret(): string {
  return Array.from(randomBytes(32), (byte) => alphabet[byte % 32]).join('');
}

/** Returns the six digits that an authenticator app shows at the given time. */
export function totpCode(secret: string, time = Date.now()): string {
  return codeOfStep(secret, stepAt(time));
}

/**
 * Checks a code. Returns the number of its 30-second period. Undefined: the code is wrong. Codes of the previous and
 * the next period are accepted too, because phone clocks differ.
 */
export function stepOfCode(code: string, secret: string, time = Date.now()): number | undefined {
  const given = Buffer.from(code);
  const now = stepAt(time);
  return [now - 1, now, now + 1].find((step) => {
    const expected = Buffer.from(codeOfStep(secret, step));
    return given.length === expected.length && timingSafeEqual(given, expected);
  });
}

const stepAt = (time: number) => Math.floor(time / 1000 / stepSeconds);

function codeOfStep(secret: string, step: number): string {
  const counter = Buffer.alloc(8);
  counter.writeBigUInt64BE(BigInt(step));
  const digest = createHmac('sha1', fromBase32(secret)).update(counter).digest();
  const offset = (digest.at(-1) ?? 0) & 15;
  return String((digest.readUInt32BE(offset) & 0x7fffffff) % 1_000_000).padStart(6, '0');
}

function fromBase32(text: string): Buffer {
  const bits = Array.from(text, (letter) => alphabet.indexOf(letter).toString(2).padStart(5, '0'));
  const bytes = bits.join('').match(/.{8}/g) ?? [];
  return Buffer.from(bytes.map((byte) => Number.parseInt(byte, 2)));
}
