import { PasswordInput, type PasswordInputProps } from '@torvi/ui';

/**
 * Password input for a credential. `new-password` keeps browsers from filling in the user's saved password for this
 * site.
 */
export const SecretInput = (props: PasswordInputProps) => (
  <PasswordInput secret="credencial" {...props} autoComplete="new-password" />
);
