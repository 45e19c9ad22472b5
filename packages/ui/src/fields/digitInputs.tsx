import {
  digitsOnly,
  formatCep,
  formatPhone,
  formatTaxIdPartial,
  isForeignPhone,
  nationalDigits,
  normalizeTaxId,
} from '@torvi/contracts';
import { type ChangeEvent, useRef } from 'react';
import { Input, type InputProps } from './Input.tsx';
import { useDigitCaret } from './useDigitCaret.ts';

interface DigitInputProps extends Omit<InputProps, 'value' | 'onChange'> {
  /** Value without punctuation: digits, and in some cases a phone's leading + or the capital letters of a CNPJ. */
  value: string | null | undefined;
  onChange: (digits: string) => void;
}

const longestPhone = 11;

/**
 * Shows a field for a Brazilian phone number with area code. A foreign number keeps its +, so that the form can refuse
 * it.
 */
export function PhoneInput(props: DigitInputProps) {
  const read = usePhoneReader();
  const format = (digits: string) => (digits.length < 10 ? digits : formatPhone(digits));
  return <DigitInput type="tel" inputMode="tel" format={format} read={read} {...props} />;
}

/** Shows a field for a CPF or CNPJ. Newer CNPJs contain letters, which are reported as capitals. */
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
  maxDigits?: number;
  /** Removes the punctuation from a text. By default, keeps only digits. */
  clean?: (text: string) => string;
  /** Returns the new value for a changed text, given the value before. Replaces `clean` and `maxDigits`. */
  read?: (text: string, before: string) => string;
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
    const { value: text } = target;
    keepCaret(target);
    onChange(read ? read(text, digits) : clean(text).slice(0, maxDigits));
  }

  return <Input {...rest} value={format(digits)} onChange={change} />;
}

/**
 * Returns a function that reads a phone number from the field's text and removes Brazil's country code, 55. Remembers
 * everything typed so far: 55 is also an area code, and only the later digits show which of the two is meant.
 */
function usePhoneReader() {
  const typed = useRef({ all: '', shown: '' });
  return (text: string, before: string) => {
    const { all: earlier, shown: last } = typed.current;
    const digits = digitsOnly(text);
    const isContinued = digits.startsWith(before) && !text.includes('+');
    if (isContinued && digits === before) return before;
    const all = isContinued
      ? (last === before ? earlier : before) + digits.slice(before.length)
      : text.replace(/[^\d+]/g, '');
    const shown = phoneIn(all, isOneDigitAdded(before, digits));
    typed.current = { all, shown };
    return shown;
  };
}

function phoneIn(text: string, isTyped: boolean): string {
  // Foreign numbers keep their +, and so does a country code that is still being typed.
  if (isForeignPhone(text) || /^\+5{0,2}$/.test(text)) return text;
  const digits = digitsOnly(text.replace(/^\+55(?=\d)/, ''));
  // Mobile numbers have 11 digits and a 9 after the area code. Without that 9, the 55 at the start is the country code.
  if (/^55[^9]\d{8}$/.test(digits)) return digits.slice(2);
  // A digit typed after a complete number of area code 55 is one too many. Exception: the 55 is the country code of a
  // mobile number with an area code from 91 to 99.
  const isAreaCode = isTyped && /^559\d{9}/.test(digits) && !/^559\d9\d{8}/.test(digits);
  const phone = isAreaCode ? digits : nationalDigits(digits);
  // Pasted digits are all kept, so that the form refuses a number that is too long. Its first 11 digits could be
  // somebody else's number.
  return isTyped ? phone.slice(0, longestPhone) : phone;
}

function isOneDigitAdded(before: string, after: string): boolean {
  if (after.length !== before.length + 1) return false;
  const added = Array.from(after).findIndex((digit, index) => digit !== before[index]);
  return after.slice(0, added) + after.slice(added + 1) === before;
}
