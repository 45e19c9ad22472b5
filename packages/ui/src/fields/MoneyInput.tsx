import { digitsToCents, formatCentsDecimal } from '@torvi/contracts';
import { type MouseEvent, type SyntheticEvent, useRef } from 'react';
import { useCodeTakenBack } from '../device/useCodeTakenBack.ts';
import { cx } from '../lib/cx.ts';
import { Input, type InputProps } from './Input.tsx';
import { replacedByTyping } from './replacedByTyping.ts';
import { useDigitCaret } from './useDigitCaret.ts';

export interface MoneyInputProps<Cents extends number | null | undefined>
  extends Omit<InputProps, 'value' | 'onChange' | 'onFocus' | 'onMouseDown' | 'onClick'> {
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
  onKeyDown,
  className,
  ...rest
}: MoneyInputProps<Cents>) {
  const isEmpty = value == null || (allowEmpty && value === 0);

  const keepCaret = useDigitCaret('end');
  const addedAtEnd = useAddedAtEnd();
  const takeBackCode = useCodeTakenBack(value, onChange);

  return (
    <Input
      leading="R$"
      inputMode="numeric"
      autoComplete="off"
      {...(selectOnFocus ? replacedByTyping : addedAtEnd)}
      {...rest}
      className={cx('k:tabular-nums', className)}
      placeholder={placeholder}
      value={isEmpty ? '' : formatCentsDecimal(value)}
      onChange={({ target }) => {
        keepCaret(target);
        onChange(digitsToCents(target.value));
      }}
      onKeyDown={(event) => {
        onKeyDown?.(event);
        takeBackCode(event);
      }}
    />
  );
}

/** The press that brings the focus leads behind the last digit; later ones place the caret. */
function useAddedAtEnd() {
  const isEntering = useRef(false);
  const goToEnd = ({ currentTarget: field }: SyntheticEvent<HTMLInputElement>) =>
    field.setSelectionRange(field.value.length, field.value.length);

  return {
    onFocus: goToEnd,
    onMouseDown({ currentTarget: field }: MouseEvent<HTMLInputElement>) {
      isEntering.current = field !== document.activeElement;
    },
    onClick(event: MouseEvent<HTMLInputElement>) {
      const { selectionStart, selectionEnd } = event.currentTarget;
      // What was selected by dragging stays selected.
      if (isEntering.current && selectionStart === selectionEnd) goToEnd(event);
      isEntering.current = false;
    },
  };
}
