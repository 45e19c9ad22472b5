import { digitsToCents, formatCentsDecimal } from '@torvi/contracts';
import type { FocusEvent } from 'react';
import { cx } from '../lib/cx.ts';
import { Input, type InputProps } from './Input.tsx';

export interface MoneyInputProps extends Omit<InputProps, 'value' | 'onChange'> {
  /** In cents; null when there is no amount. */
  value: number | null | undefined;
  onChange: (cents: number) => void;
  /** Shows an amount of 0 as an empty field. */
  allowEmpty?: boolean | undefined;
  /** Typing replaces the amount instead of adding to it. */
  selectOnFocus?: boolean | undefined;
}

/** An amount typed like at a cash register: it fills from the right. */
export function MoneyInput({
  value,
  onChange,
  allowEmpty,
  selectOnFocus,
  placeholder = '0,00',
  onFocus,
  className,
  ...rest
}: MoneyInputProps) {
  const isEmpty = value == null || (allowEmpty && value === 0);

  function focus(event: FocusEvent<HTMLInputElement>) {
    onFocus?.(event);
    const input = event.currentTarget;
    const { value } = input;
    const place = () => {
      if (input.value === value)
        input.setSelectionRange(selectOnFocus ? 0 : value.length, value.length);
    };
    place();
    // After a press the browser puts the caret elsewhere, but only once this event is over.
    requestAnimationFrame(place);
  }

  return (
    <Input
      leading="R$"
      inputMode="numeric"
      autoComplete="off"
      {...rest}
      className={cx('k:tabular-nums', className)}
      placeholder={placeholder}
      value={isEmpty ? '' : formatCentsDecimal(value)}
      onChange={(event) => onChange(digitsToCents(event.target.value))}
      onFocus={focus}
    />
  );
}
