import { randomInt } from 'node:crypto';
import { brandConfig, digitsOnly } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { refuse } from '../server/refusal.ts';
import { hashToken } from './passwords.ts';
import { isTotpCode } from './totp.ts';
import { type StoredUser, users } from './users.ts';

const recoveryCodeCount = 10;

/** Accepts a code of the authenticator app, or a recovery code, which is used up by that. */
export function useSecondStep(db: Db, user: StoredUser, code: string): 'app' | 'recovery' {
  if (user.mfaSecret !== null && isAppCode(code, user.mfaSecret)) return 'app';
  const used = hashRecoveryCode(code);
  if (!user.recoveryCodes.includes(used)) throw wrongCode();
  const recoveryCodes = user.recoveryCodes.filter((each) => each !== used);
  users.change(db, user.id, { recoveryCodes });
  return 'recovery';
}

export function demandAppCode(code: string, secret: string) {
  if (!isAppCode(code, secret)) throw wrongCode();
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

/** Apps show their codes in two groups. */
const isAppCode = (code: string, secret: string) => isTotpCode(code.replace(/\s/g, ''), secret);

const wrongCode = () => refuse.fields({ code: 'Código incorreto. Confira e tente de novo.' });
