import { useState } from 'react';
import { useCodeTakenBack } from '../device/useCodeTakenBack.ts';
import { Input, type InputProps } from './Input.tsx';

interface PercentInputProps extends Omit<InputProps, 'value' | 'onChange' | 'max'> {
  value: number | null | undefined;
  onChange: (percent: number) => void;
  max?: number | undefined;
}

/**
 * A percentage with up to 2 decimals. While it is edited the text stays as typed, save a barcode: what a reader
 * types is taken back.
 */
export function PercentInput({
  value,
  onChange,
  max = 100,
  onFocus,
  onKeyDown,
  onBlur,
  ...rest
}: PercentInputProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const shown = Number.isFinite(value) ? String(value).replace('.', ',') : '';
  const text = typed ?? shown;
  const takeBackCode = useCodeTakenBack(text, change);

  function change(next: string) {
    const cleaned = cleanPercent(next);
    const percent = Number(cleaned.replace(',', '.'));
    setTyped(cleaned);
    onChange(Number.isNaN(percent) ? 0 : Math.min(percent, max));
  }

  return (
    <Input
      trailing="%"
      inputMode="decimal"
      autoComplete="off"
      {...rest}
      value={text}
      onChange={(event) => change(event.target.value)}
      onFocus={(event) => {
        setTyped(shown);
        onFocus?.(event);
      }}
      onKeyDown={(event) => {
        onKeyDown?.(event);
        takeBackCode(event);
      }}
      onBlur={(event) => {
        setTyped(null);
        onBlur?.(event);
      }}
    />
  );
}

/** "12,345" → "12,34"; "1.5" → "1,5"; "12," stays, since more digits may follow. */
function cleanPercent(text: string): string {
  const [whole = '', ...decimals] = text.replace(/[^\d.,]/g, '').split(/[.,]/);
  return decimals.length > 0 ? `${whole},${decimals.join('').slice(0, 2)}` : whole;
}
