import { useState } from 'react';
import { Input, type InputProps } from './Input.tsx';
import { replacedByTyping } from './replacedByTyping.ts';

interface PercentInputProps extends Omit<InputProps, 'value' | 'onChange' | 'max'> {
  value: number | null | undefined;
  onChange: (percent: number) => void;
  max?: number | undefined;
}

/**
 * Shows a field for a percentage with up to 2 decimals. The typed text is only reformatted when the field loses the
 * focus.
 */
export function PercentInput({
  value,
  onChange,
  max = 100,
  onFocus,
  onBlur,
  ...rest
}: PercentInputProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const shown = Number.isFinite(value) ? String(value).replace('.', ',') : '';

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
      {...replacedByTyping}
      {...rest}
      value={typed ?? shown}
      onChange={(event) => change(event.target.value)}
      onFocus={(event) => {
        replacedByTyping.onFocus(event);
        setTyped(shown);
        onFocus?.(event);
      }}
      onBlur={(event) => {
        setTyped(null);
        onBlur?.(event);
      }}
    />
  );
}

/**
 * Keeps only digits and a comma, with up to 2 decimals: "12,345" → "12,34", "1.5" → "1,5". A comma at the end stays,
 * since decimals may follow.
 */
function cleanPercent(text: string): string {
  const [whole = '', ...decimals] = text.replace(/[^\d.,]/g, '').split(/[.,]/);
  return decimals.length > 0 ? `${whole},${decimals.join('').slice(0, 2)}` : whole;
}
