/*
 * Shows a password field with a button that switches between hidden and readable text. One state
 * sets the input's type, the icon and the button's label, so they can't disagree. `type` and
 * `trailing` come after the caller's props, so values passed for them have no effect.
 */
import { useState } from 'react';
import Eye from '~icons/ph/eye';
import EyeSlash from '~icons/ph/eye-slash';
import { IconButton } from '../buttons/IconButton.tsx';
import { cx } from '../lib/cx.ts';
import { Input, type InputProps } from './Input.tsx';

/** Classes that hide the buttons that some browsers add to password fields. */
const withoutNativeButtons = '[&_input::-ms-clear]:hidden [&_input::-ms-reveal]:hidden';

export interface PasswordInputProps extends InputProps {
  /** Word for the content, used in the button's label: "Mostrar senha". */
  secret?: string | undefined;
}

export function PasswordInput({
  autoComplete = 'current-password',
  secret = 'senha',
  className,
  ...rest
}: PasswordInputProps) {
  // Belongs to one mounted field, so a field that is mounted again starts hidden.
  const [shown, setShown] = useState(false);
  const toggle = (
    <IconButton
      aria-label={`${shown ? 'Ocultar' : 'Mostrar'} ${secret}`}
      onClick={() => setShown(!shown)}
      disabled={rest.disabled}
    >
      {shown ? <EyeSlash /> : <Eye />}
    </IconButton>
  );
  return (
    <Input
      autoCapitalize="off"
      autoCorrect="off"
      spellCheck={false}
      {...rest}
      type={shown ? 'text' : 'password'}
      autoComplete={autoComplete}
      trailing={toggle}
      className={cx(withoutNativeButtons, className)}
    />
  );
}
