import { useRef, useState } from 'react';
import { Input, type InputProps } from './Input.tsx';
import { replacedByTyping } from './replacedByTyping.ts';

interface DecimalInputBase extends Omit<InputProps, 'value' | 'onChange' | 'min' | 'max'> {
  /** Null when there is no number. */
  value: number | null | undefined;
  /** Below 0, a minus sign can be typed. */
  min?: number | undefined;
  max?: number | undefined;
  /** How many digits may follow the comma. */
  decimals?: number | undefined;
  /** What the number counts, inside the right edge. */
  suffix?: string | undefined;
}

/** An emptied field counts as 0, or as no number with `allowEmpty`. */
export type DecimalInputProps = DecimalInputBase &
  (
    | { allowEmpty?: false | undefined; onChange: (value: number) => void }
    | { allowEmpty: true; onChange: (value: number | null) => void }
  );

/** A number typed with a comma before its decimals. It never leaves its limits, not even while it is typed. */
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
  /** What was typed, where the field shows it without its comma or dot: what they are, the next digits tell. */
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
      // Number pads have no minus sign.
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

/** The number in a text, null when there is none, and the text that the field shows for it. */
function readDecimal(text: string, { min, max, decimals }: Limits) {
  const sign = min < 0 && text.trim().startsWith('-') ? '-' : '';
  const signs = text.replace(/[^\d.,]/g, '');
  // Where there are no decimals, "2.500" is more than two thousand.
  const digits = decimals === 0 ? signs.replace(/(?<=[1-9]\d*)\.(?=\d{3}(?!\d))/g, '') : signs;
  const [whole = '', fraction] = digits.split(/[.,]/);
  if (whole === '' && fraction === undefined) return { value: null, shown: sign, typed: sign };

  const kept =
    fraction === undefined || decimals === 0 ? whole : `${whole},${fraction.slice(0, decimals)}`;
  const number = Number(sign + kept.replace(',', '.'));
  const value = Math.min(Math.max(number || 0, min), max);
  const isEmpty = kept === '';
  const shown = isEmpty || value === number ? sign + kept : textOf(value);
  // A comma that comes first follows a 0.
  return { value: isEmpty ? null : value, shown, typed: sign + digits.replace(/^(?=\D)/, '0') };
}

/** 1.5 → "1,5", with all its decimals and without dots between thousands. */
function textOf(value: number | null | undefined): string {
  return Number.isFinite(value) ? String(value).replace('.', ',') : '';
}
