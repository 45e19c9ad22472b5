import { digitsToCents, formatCentsDecimal } from '@torvi/contracts';
import { type MouseEvent, type SyntheticEvent, useRef } from 'react';
import { useCodeTakenBack } from '../device/useCodeTakenBack.ts';
import { cx } from '../lib/cx.ts';
import { Input, type InputProps } from './Input.tsx';
import { useDigitCaret } from './useDigitCaret.ts';

export interface MoneyInputProps<Cents extends number | null | undefined>
  extends Omit<InputProps, 'value' | 'onChange'> {
  /** In cents; null when there is no amount. */
  value: Cents;
  /** What is typed is always an amount. Only a barcode that is taken back leaves none where none was. */
  onChange: (cents: number | Cents) => void;
  /** Shows an amount of 0 as an empty field. */
  allowEmpty?: boolean | undefined;
  /** Typing replaces the amount instead of adding to it. */
  selectOnFocus?: boolean | undefined;
}

/**
 * An amount typed like at a cash register: it fills from the right. A barcode is no amount: what a reader types is
 * taken back.
 */
export function MoneyInput<Cents extends number | null | undefined>({
  value,
  onChange,
  allowEmpty,
  selectOnFocus,
  placeholder = '0,00',
  onFocus,
  onKeyDown,
  onMouseDown,
  onClick,
  className,
  ...rest
}: MoneyInputProps<Cents>) {
  const isEmpty = value == null || (allowEmpty && value === 0);

  const keepCaret = useDigitCaret('end');
  /** Whether the press that is under way brings the focus. */
  const isEntering = useRef(false);
  /** Whether the amount is still to be replaced. */
  const isOld = useRef(false);

  const takeBackCode = useCodeTakenBack(value, onChange);

  function place({ currentTarget: input }: SyntheticEvent<HTMLInputElement>) {
    input.setSelectionRange(selectOnFocus ? 0 : input.value.length, input.value.length);
  }

  function press(event: MouseEvent<HTMLInputElement>) {
    onClick?.(event);
    const { selectionStart, selectionEnd } = event.currentTarget;
    // The browser has put the caret under the pointer. What was selected by dragging stays selected.
    if ((isEntering.current || isOld.current) && selectionStart === selectionEnd) place(event);
    isEntering.current = false;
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
      onChange={({ target }) => {
        isOld.current = false;
        keepCaret(target);
        onChange(digitsToCents(target.value));
      }}
      onFocus={(event) => {
        onFocus?.(event);
        isOld.current = selectOnFocus ?? false;
        place(event);
      }}
      onKeyDown={(event) => {
        onKeyDown?.(event);
        takeBackCode();
      }}
      onMouseDown={(event) => {
        onMouseDown?.(event);
        isEntering.current = event.currentTarget !== document.activeElement;
      }}
      onClick={press}
    />
  );
}
