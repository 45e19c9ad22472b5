import { randomInt } from 'node:crypto';
import { brandConfig, digitsOnly } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { decrypt, encrypt } from '../database/secrets.ts';
import { refuse } from '../server/refusal.ts';
import { hashToken } from './passwords.ts';
import { stepOfCode } from './totp.ts';
import { type StoredUser, users } from './users.ts';

const recoveryCodeCount = 10;

export const withoutSecondStep = { mfaSecret: null, nextMfaSecret: null, recoveryCodes: [] };

/**
 * Checks a code from the authenticator app, or a recovery code, and makes it invalid for further use. Throws if it is
 * wrong.
 */
export function verifySecondStepCode(db: Db, user: StoredUser, code: string): 'app' | 'recovery' {
  const used = hashRecoveryCode(code);
  if (user.recoveryCodes.includes(used)) {
    const recoveryCodes = user.recoveryCodes.filter((each) => each !== used);
    users.change(db, user.id, { recoveryCodes });
    return 'recovery';
  }
  if (user.mfaSecret === null) throw wrongCode();
  const step = demandAppCode(db, code, user.mfaSecret);
  // Each code works once, since somebody may have read it on the user's screen.
  if (step <= (user.lastCodeStep ?? 0)) {
    throw refuse.fields({ code: 'Este código já foi usado. Espere o app mostrar o próximo.' });
  }
  users.change(db, user.id, { lastCodeStep: step });
  return 'app';
}

/**
 * Checks a code from the authenticator app. Returns the number of its 30-second period; throws if the code is wrong.
 */
export function demandAppCode(db: Db, code: string, mfaSecret: string): number {
  const secret = decrypt(db, mfaSecret);
  if (secret === undefined) {
    const message =
      'O servidor não consegue conferir códigos do app. Use um código de recuperação.';
    throw refuse.fields({ code: message });
  }
  // Apps show codes in two groups, so users may type a space between them.
  const step = stepOfCode(code.replace(/\s/g, ''), secret);
  if (step === undefined) throw wrongCode();
  return step;
}

/**
 * Creates recovery codes such as "4821-9057-1133". They consist of digits, because phones show a number pad for the
 * field in which users type them.
 */
export function newRecoveryCodes(): string[] {
  const part = () => String(randomInt(10_000)).padStart(4, '0');
  return Array.from({ length: recoveryCodeCount }, () => [part(), part(), part()].join('-'));
}

/** Hashes a recovery code, typed with or without its dashes. */
export function hashRecoveryCode(code: string): string {
  return hashToken(digitsOnly(code));
}

/** Builds the URL in the QR code that users scan with their authenticator app. */
export function otpauthUrl({ email }: StoredUser, secret: string): string {
  const issuer = encodeURIComponent(brandConfig.name);
  return `otpauth://totp/${issuer}:${encodeURIComponent(email)}?secret=${secret}&issuer=${issuer}`;
}

/** Returns the authenticator secrets that are encrypted with the server's key. */
export function encryptedTotpSecrets(db: Db): string[] {
  return users
    .all(db)
    .flatMap(({ mfaSecret }) => (mfaSecret && !isOld(mfaSecret) ? mfaSecret : []));
}

const isOld = (secret: string) => /^[A-Z2-7]+$/.test(secret);

/** Encrypts authenticator secrets that earlier versions stored as plain text. */
export function encryptOldSecrets(db: Db) {
  const old = users.all(db).filter(({ mfaSecret }) => mfaSecret && isOld(mfaSecret));
  if (old.length === 0) return;
  for (const { id, mfaSecret } of old) {
    users.change(db, id, { mfaSecret: encrypt(db, mfaSecret ?? ''), nextMfaSecret: null });
  }
  // SQLite keeps overwritten data in its files. This removes the plain text from them.
  db.exec('vacuum; pragma wal_checkpoint(truncate)');
}

const wrongCode = () => refuse.fields({ code: 'Código incorreto. Confira e tente de novo.' });
