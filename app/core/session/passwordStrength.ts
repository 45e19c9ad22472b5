export const passwordLevels = ['Muito curta', 'Fraca', 'Boa', 'Forte'] as const;
type PasswordLevel = 0 | 1 | 2 | 3;

/** Rates how hard a password is to guess. Only for information: no page refuses a password because of its level. */
export function passwordLevel(password: string): PasswordLevel {
  if (password.length < 8) return 0;
  const points = [
    true,
    password.length >= 12,
    /[A-Z]/.test(password) && /[a-z]/.test(password),
    /[0-9]/.test(password),
    /[^A-Za-z0-9]/.test(password),
  ].filter(Boolean).length;
  if (points === 1) return 1;
  return points <= 3 ? 2 : 3;
}
