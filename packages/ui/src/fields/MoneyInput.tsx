import { digitsToCents, formatCentsDecimal, formatMoney } from '@torvi/contracts';
import { useRef, useState } from 'react';
import { Spoken, typingPauseMs } from '../feedback/Spoken.tsx';
import { cx } from '../lib/cx.ts';
import { Input, type InputProps } from './Input.tsx';
import { replacedByTyping } from './replacedByTyping.ts';
import { useDigitCaret } from './useDigitCaret.ts';

export interface MoneyInputProps<Cents extends number | null | undefined>
  extends Omit<InputProps, 'value' | 'onChange' | 'onFocus' | 'onMouseDown' | 'onClick'> {
  /** In cents; null when there is no amount. */
  value: Cents;
  /** Gets an amount, or what an emptied field was before anybody typed into it. */
  onChange: (cents: number | Cents) => void;
  /** Shows an amount of 0 as an empty field. */
  allowEmpty?: boolean | undefined;
}

/** An amount typed like at a cash register: it fills from the right, and the first digit begins a new one. */
export function MoneyInput<Cents extends number | null | undefined>({
  value,
  onChange,
  allowEmpty,
  placeholder = '0,00',
  className,
  onBlur,
  ...rest
}: MoneyInputProps<Cents>) {
  const isEmpty = value == null || (allowEmpty && value === 0);
  /** An amount that nobody has typed yet is not 0, also once a scanned code was taken out of the field. */
  const lastEmpty = useRef<number | Cents>(0);
  if (isEmpty) lastEmpty.current = value;

  const keepCaret = useDigitCaret('end');
  const [isTyped, setTyped] = useState(false);

  return (
    <Input
      leading={
        <>
          R$
          {/* Who types "89" for a price hears that these are cents. */}
          <Spoken pauseMs={typingPauseMs}>{isTyped && !isEmpty && formatMoney(value)}</Spoken>
        </>
      }
      inputMode="numeric"
      autoComplete="off"
      {...replacedByTyping}
      {...rest}
      className={cx('k:tabular-nums', className)}
      placeholder={placeholder}
      value={isEmpty ? '' : formatCentsDecimal(value)}
      onBlur={(event) => {
        setTyped(false);
        onBlur?.(event);
      }}
      onChange={({ target }) => {
        setTyped(true);
        keepCaret(target);
        onChange(target.value === '' ? lastEmpty.current : digitsToCents(target.value));
      }}
    />
  );
}
