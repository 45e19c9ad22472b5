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
  /** Digits only. */
  value: string | null | undefined;
  onChange: (digits: string) => void;
}

const longestPhone = 11;

/** Phone with area code, up to 11 digits. One of another country keeps its +, for the form to refuse it. */
export function PhoneInput(props: DigitInputProps) {
  const read = usePhoneReader();
  const format = (digits: string) => (digits.length < 10 ? digits : formatPhone(digits));
  return <DigitInput type="tel" inputMode="tel" format={format} read={read} {...props} />;
}

/** CPF or CNPJ. Newer ones have letters: its value has capitals beside the digits. */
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
  /** What is left of a text without its mask. */
  clean?: (text: string) => string;
  /** Turns a new text into the value, given the one before. */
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
 * Reads a phone that may begin with the country's +55, which goes. What was typed is remembered for as long as
 * it is continued: only later digits tell the country from area 55.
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
  // A + stays until the country behind it is known to be this one.
  if (isForeignPhone(text) || /^\+5{0,2}$/.test(text)) return text;
  const digits = digitsOnly(text.replace(/^\+55(?=\d)/, ''));
  // Mobiles have a 9 behind their area code: without it, 55 is the country's.
  if (/^55[^9]\d{8}$/.test(digits)) return digits.slice(2);
  // One more digit typed into a full number of area 55 is one too many, unless a mobile of area 9x comes out.
  const isAreaCode = isTyped && /^559\d{9}/.test(digits) && !/^559\d9\d{8}/.test(digits);
  const phone = isAreaCode ? digits : nationalDigits(digits);
  // What was pasted is kept whole: its first digits alone may be the phone of a stranger.
  return isTyped ? phone.slice(0, longestPhone) : phone;
}

function isOneDigitAdded(before: string, after: string): boolean {
  if (after.length !== before.length + 1) return false;
  const added = Array.from(after).findIndex((digit, index) => digit !== before[index]);
  return after.slice(0, added) + after.slice(added + 1) === before;
}
