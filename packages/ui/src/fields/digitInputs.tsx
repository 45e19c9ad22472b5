import {
  digitsOnly,
  formatCep,
  formatDocument,
  formatPhone,
  formatTaxIdPartial,
  nationalDigits,
  normalizeTaxId,
} from '@torvi/contracts';
import type { ChangeEvent } from 'react';
import { Input, type InputProps } from './Input.tsx';
import { useDigitCaret } from './useDigitCaret.ts';

export interface DigitInputProps extends Omit<InputProps, 'value' | 'onChange'> {
  /** Digits only. */
  value: string | null | undefined;
  onChange: (digits: string) => void;
}

const longestPhone = 11;

/** Phone with area code, up to 11 digits. */
export function PhoneInput(props: DigitInputProps) {
  const format = (digits: string) => (digits.length < 10 ? digits : formatPhone(digits));
  return (
    <DigitInput
      type="tel"
      inputMode="tel"
      format={format}
      read={readPhone}
      maxDigits={longestPhone}
      {...props}
    />
  );
}

/** CPF or CNPJ. */
export function DocumentInput(props: DigitInputProps) {
  return <DigitInput inputMode="numeric" format={formatDocument} maxDigits={14} {...props} />;
}

/** CPF or CNPJ, also the newer ones with letters. Its value has capitals beside the digits. */
export function TaxIdInput(props: DigitInputProps) {
  return (
    <DigitInput
      autoComplete="off"
      autoCapitalize="characters"
      spellCheck={false}
      placeholder="00.000.000/0000-00"
      format={formatTaxIdPartial}
      clean={normalizeTaxId}
      maxDigits={14}
      {...props}
    />
  );
}

export function CepInput(props: DigitInputProps) {
  return <DigitInput inputMode="numeric" format={formatCep} maxDigits={8} {...props} />;
}

interface MaskedInputProps extends DigitInputProps {
  format: (digits: string) => string;
  maxDigits: number;
  /** What is left of a text without its mask. */
  clean?: (text: string) => string;
  /** Turns the digits of a new text into the value, given the one before. */
  read?: (digits: string, before: string) => string;
}

function DigitInput({
  value,
  onChange,
  format,
  maxDigits,
  clean = digitsOnly,
  read,
  ...rest
}: MaskedInputProps) {
  const digits = value ?? '';
  const keepCaret = useDigitCaret('start', clean);

  function change({ target }: ChangeEvent<HTMLInputElement>) {
    const typed = clean(target.value);
    keepCaret(target);
    onChange((read ? read(typed, digits) : typed).slice(0, maxDigits));
  }

  return <Input {...rest} value={format(digits)} onChange={change} />;
}

/**
 * A pasted or autofilled phone may carry +55, which goes. One more digit typed into a full number
 * does not make it one: "(55) 98765-4321" has 55 as its area code.
 */
function readPhone(digits: string, before: string): string {
  return nationalDigits(isOneDigitAdded(before, digits) ? digits.slice(0, longestPhone) : digits);
}

function isOneDigitAdded(before: string, after: string): boolean {
  if (after.length !== before.length + 1) return false;
  const added = Array.from(after).findIndex((digit, index) => digit !== before[index]);
  return after.slice(0, added) + after.slice(added + 1) === before;
}
