import { randomInt } from 'node:crypto';
import { brandConfig, digitsOnly } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { refuse } from '../server/refusal.ts';
import { hashToken } from './passwords.ts';
import { stepOfCode } from './totp.ts';
import { type StoredUser, users } from './users.ts';

const recoveryCodeCount = 10;

/** Accepts a code of the authenticator app, or a recovery code. Each is used up by that. */
export function useSecondStep(db: Db, user: StoredUser, code: string): 'app' | 'recovery' {
  const step = user.mfaSecret === null ? undefined : stepOfAppCode(code, user.mfaSecret);
  if (step !== undefined) {
    // Whoever looked over the user's shoulder has the same half minute.
    if (step <= (user.lastCodeStep ?? 0)) {
      throw refuse.fields({ code: 'Este código já foi usado. Espere o app mostrar o próximo.' });
    }
    users.change(db, user.id, { lastCodeStep: step });
    return 'app';
  }
  const used = hashRecoveryCode(code);
  if (!user.recoveryCodes.includes(used)) throw wrongCode();
  const recoveryCodes = user.recoveryCodes.filter((each) => each !== used);
  users.change(db, user.id, { recoveryCodes });
  return 'recovery';
}

/** Returns the step of the clock that the code belongs to. */
export function demandAppCode(code: string, secret: string): number {
  const step = stepOfAppCode(code, secret);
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

/** Apps show their codes in two groups. */
const stepOfAppCode = (code: string, secret: string) => stepOfCode(code.replace(/\s/g, ''), secret);

const wrongCode = () => refuse.fields({ code: 'Código incorreto. Confira e tente de novo.' });
