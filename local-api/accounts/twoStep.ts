import { randomInt } from 'node:crypto';
import { brandConfig } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { refuse } from '../server/refusal.ts';
import { hashToken } from './passwords.ts';
import { isTotpCode } from './totp.ts';
import { type StoredUser, users } from './users.ts';

const recoveryCodeCount = 10;
/** Without those that are taken for one another on paper. */
const letters = 'abcdefghjkmnpqrstuvwxyz23456789';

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

/** Ten codes such as "k7qmx-93hdp", for the user to keep. Only their hashes are stored. */
export function newRecoveryCodes(): string[] {
  const part = () => Array.from({ length: 5 }, () => letters[randomInt(letters.length)]).join('');
  return Array.from({ length: recoveryCodeCount }, () => `${part()}-${part()}`);
}

/** Codes are copied from paper: neither capitals nor the dash matter. */
export function hashRecoveryCode(code: string): string {
  return hashToken(code.toLowerCase().replace(/[^a-z0-9]/g, ''));
}

/** What the QR code tells the app. */
export function otpauthUrl({ email }: StoredUser, secret: string): string {
  const issuer = encodeURIComponent(brandConfig.name);
  return `otpauth://totp/${issuer}:${encodeURIComponent(email)}?secret=${secret}&issuer=${issuer}`;
}

/** Apps show their codes in two groups. */
const isAppCode = (code: string, secret: string) => isTotpCode(code.replace(/\s/g, ''), secret);

const wrongCode = () => refuse.fields({ code: 'Código incorreto. Confira e tente de novo.' });
