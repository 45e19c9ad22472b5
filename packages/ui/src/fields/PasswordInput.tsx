import { useState } from 'react';
import Eye from '~icons/ph/eye';
import EyeSlash from '~icons/ph/eye-slash';
import { IconButton } from '../buttons/IconButton.tsx';
import { cx } from '../lib/cx.ts';
import { Input, type InputProps } from './Input.tsx';

/** Some browsers draw buttons of their own into a password field. */
const withoutNativeButtons = '[&_input::-ms-clear]:hidden [&_input::-ms-reveal]:hidden';

export interface PasswordInputProps extends InputProps {
  /** What is typed here, for the button that shows it. */
  secret?: string | undefined;
}

export function PasswordInput({
  autoComplete = 'current-password',
  secret = 'senha',
  className,
  ...rest
}: PasswordInputProps) {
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
