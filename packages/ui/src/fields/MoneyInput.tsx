import { digitsToCents, formatCentsDecimal, formatMoney } from '@torvi/contracts';
import { useRef, useState } from 'react';
import { Spoken, typingPauseMs } from '../feedback/Spoken.tsx';
import { cx } from '../lib/cx.ts';
import { Input, type InputProps } from './Input.tsx';
import { replacedByTyping } from './replacedByTyping.ts';
import { useDigitCaret } from './useDigitCaret.ts';

export interface MoneyInputProps<Cents extends number | null | undefined>
  extends Omit<InputProps, 'value' | 'onChange' | 'onFocus' | 'onMouseDown' | 'onClick'> {
  /** Amount in cents. Null or undefined: no amount. */
  value: Cents;
  /**
   * Called with the new amount in cents. For an emptied field, called with the value that it had when it was last
   * empty: null, undefined or 0.
   */
  onChange: (cents: number | Cents) => void;
  /** Shows an amount of 0 as an empty field. */
  allowEmpty?: boolean | undefined;
}

/**
 * Shows a field for an amount. Digits fill it from the right, as on a cash register: typing "1234" gives 12,34. The
 * first digit replaces the old amount.
 */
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
  /**
   * Value that the field had when it was last empty: 0, null or undefined. The caller gets the same value when the
   * field is emptied again, for example because a scanned barcode is removed from the field.
   */
  const lastEmpty = useRef<number | Cents>(0);
  if (isEmpty) lastEmpty.current = value;

  const keepCaret = useDigitCaret('end');
  const [isTyped, setTyped] = useState(false);

  return (
    <Input
      leading={
        <>
          R$
          {/* Reads the amount out after typing, so that the user notices when "89" has become 89 cents. */}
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
