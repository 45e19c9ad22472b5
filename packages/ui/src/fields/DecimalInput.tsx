import { useRef, useState } from 'react';
import { Input, type InputProps } from './Input.tsx';
import { replacedByTyping } from './replacedByTyping.ts';

interface DecimalInputBase extends Omit<InputProps, 'value' | 'onChange' | 'min' | 'max'> {
  /** Null or undefined: the field is empty. */
  value: number | null | undefined;
  /** Minimum. A minus sign can only be typed if this is below 0. */
  min?: number | undefined;
  max?: number | undefined;
  /** Maximum number of digits after the comma. */
  decimals?: number | undefined;
  /** Unit shown at the right edge of the field. */
  suffix?: string | undefined;
}

/** Props of `DecimalInput`. An emptied field is reported as 0, or as null with `allowEmpty`. */
export type DecimalInputProps = DecimalInputBase &
  (
    | { allowEmpty?: false | undefined; onChange: (value: number) => void }
    | { allowEmpty: true; onChange: (value: number | null) => void }
  );

/**
 * Shows a field for a number with a decimal comma. While the user types, numbers outside `min` and `max` are changed to
 * the nearest allowed one.
 */
export function DecimalInput({
  value,
  onChange,
  min = 0,
  max = 100,
  decimals = 2,
  suffix = '%',
  allowEmpty,
  onFocus,
  onBlur,
  ...rest
}: DecimalInputProps) {
  const [typed, setTyped] = useState<string | null>(null);
  /**
   * Typed text, while the field doesn't show its comma or dot. For example, a field for whole numbers shows "2.5" as
   * "2". If two zeros follow, the text is "2.500", which means 2500.
   */
  const unshown = useRef<{ shown: string; typed: string }>(null);

  function change(text: string) {
    const { current: before } = unshown;
    const isContinued = before && text.startsWith(before.shown);
    const read = readDecimal(isContinued ? before.typed + text.slice(before.shown.length) : text, {
      min,
      max,
      decimals,
    });
    unshown.current = /[.,]/.test(read.typed) && !read.shown.includes(',') ? read : null;
    setTyped(read.shown);
    if (allowEmpty) onChange(read.value);
    else onChange(read.value ?? 0);
  }

  const inputMode = decimals > 0 ? 'decimal' : 'numeric';
  return (
    <Input
      // Number pads on phones have no minus sign.
      inputMode={min < 0 ? 'text' : inputMode}
      autoComplete="off"
      trailing={suffix || undefined}
      {...replacedByTyping}
      {...rest}
      value={typed ?? textOf(value)}
      onChange={(event) => change(event.target.value)}
      onFocus={(event) => {
        replacedByTyping.onFocus(event);
        setTyped(textOf(value));
        onFocus?.(event);
      }}
      onBlur={(event) => {
        setTyped(null);
        unshown.current = null;
        onBlur?.(event);
      }}
    />
  );
}

interface Limits {
  min: number;
  max: number;
  decimals: number;
}

/**
 * Reads a number from a text. `value`: the number, or null without one. `shown`: text for the field. `typed`: cleaned
 * text to which the next digits are added.
 */
function readDecimal(text: string, { min, max, decimals }: Limits) {
  const sign = min < 0 && text.trim().startsWith('-') ? '-' : '';
  const signs = text.replace(/[^\d.,]/g, '');
  // In whole numbers, a dot before three digits separates thousands: "2.500" is 2500.
  const digits = decimals === 0 ? signs.replace(/(?<=[1-9]\d*)\.(?=\d{3}(?!\d))/g, '') : signs;
  const [whole = '', fraction] = digits.split(/[.,]/);
  if (whole === '' && fraction === undefined) return { value: null, shown: sign, typed: sign };

  const kept =
    fraction === undefined || decimals === 0 ? whole : `${whole},${fraction.slice(0, decimals)}`;
  const number = Number(sign + kept.replace(',', '.'));
  const value = Math.min(Math.max(number || 0, min), max);
  const isEmpty = kept === '';
  const shown = isEmpty || value === number ? sign + kept : textOf(value);
  // A comma at the start is read as "0,".
  return { value: isEmpty ? null : value, shown, typed: sign + digits.replace(/^(?=\D)/, '0') };
}

/** Formats a number with a decimal comma, all its decimals and no thousands separators: 1.5 → "1,5". */
function textOf(value: number | null | undefined): string {
  return Number.isFinite(value) ? String(value).replace('.', ',') : '';
}
