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

/** Accepts a code of the authenticator app, or a recovery code. Each is used up by that. */
export function verifySecondStepCode(db: Db, user: StoredUser, code: string): 'app' | 'recovery' {
  const used = hashRecoveryCode(code);
  if (user.recoveryCodes.includes(used)) {
    const recoveryCodes = user.recoveryCodes.filter((each) => each !== used);
    users.change(db, user.id, { recoveryCodes });
    return 'recovery';
  }
  if (user.mfaSecret === null) throw wrongCode();
  const step = demandAppCode(db, code, user.mfaSecret);
  // Whoever looked over the user's shoulder has the same half minute.
  if (step <= (user.lastCodeStep ?? 0)) {
    throw refuse.fields({ code: 'Este código já foi usado. Espere o app mostrar o próximo.' });
  }
  users.change(db, user.id, { lastCodeStep: step });
  return 'app';
}

/** Returns the step of the clock that the code belongs to. */
export function demandAppCode(db: Db, code: string, mfaSecret: string): number {
  const secret = decrypt(db, mfaSecret);
  if (secret === undefined) {
    const message =
      'O servidor não consegue conferir códigos do app. Use um código de recuperação.';
    throw refuse.fields({ code: message });
  }
  // Apps show their codes in two groups.
  const step = stepOfCode(code.replace(/\s/g, ''), secret);
  if (step === undefined) throw wrongCode();
  return step;
}

/**
 * Codes such as "4821-9057-1133", for the user to keep: only their hashes are stored. Phones offer nothing but
 * digits where the sign-in asks for a code.
 */
export function newRecoveryCodes(): string[] {
  const part = () => String(randomInt(10_000)).padStart(4, '0');
  return Array.from({ length: recoveryCodeCount }, () => [part(), part(), part()].join('-'));
}

/** The dashes are there for the eye. */
export function hashRecoveryCode(code: string): string {
  return hashToken(digitsOnly(code));
}

/** What the QR code tells the app. */
export function otpauthUrl({ email }: StoredUser, secret: string): string {
  const issuer = encodeURIComponent(brandConfig.name);
  return `otpauth://totp/${issuer}:${encodeURIComponent(email)}?secret=${secret}&issuer=${issuer}`;
}

/** What only the key of the server opens. */
export function encryptedTotpSecrets(db: Db): string[] {
  return users
    .all(db)
    .flatMap(({ mfaSecret }) => (mfaSecret && !isOld(mfaSecret) ? mfaSecret : []));
}

const isOld = (secret: string) => /^[A-Z2-7]+$/.test(secret);

/** Secrets were once kept as the apps have them. */
export function encryptOldSecrets(db: Db) {
  const old = users.all(db).filter(({ mfaSecret }) => mfaSecret && isOld(mfaSecret));
  if (old.length === 0) return;
  for (const { id, mfaSecret } of old) {
    users.change(db, id, { mfaSecret: encrypt(db, mfaSecret ?? ''), nextMfaSecret: null });
  }
  // Until then, the file still has what was written over.
  db.exec('vacuum; pragma wal_checkpoint(truncate)');
}

const wrongCode = () => refuse.fields({ code: 'Código incorreto. Confira e tente de novo.' });
