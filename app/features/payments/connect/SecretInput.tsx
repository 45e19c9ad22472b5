import { PasswordInput, type PasswordInputProps } from '@torvi/ui';

/**
 * A credential. The browser must not fill in what it knows of this page's address, which is the password of
 * whoever is signed in.
 */
export const SecretInput = (props: PasswordInputProps) => (
  <PasswordInput secret="credencial" {...props} autoComplete="new-password" />
);
