import {
  decimalText,
  formatInteger,
  formatMoney,
  percentText,
  roundHalfUp,
} from '@torvi/contracts';

export type FigureFormat =
  'integer' | 'decimal' | 'percent' | 'money' | ((value: number) => string);

/** Formats a figure. Intermediate numbers of an animation get the same format as the final value. */
export function formatFigure(value: number, format: FigureFormat, decimals?: number): string {
  if (typeof format === 'function') return format(value);
  switch (format) {
    case 'money':
      return formatMoney(roundHalfUp(value));
    case 'percent':
      return percentText(value, decimals);
    case 'decimal':
      return decimalText(value, decimals ?? 2, decimals ?? 2);
    case 'integer':
      return formatInteger(roundHalfUp(value));
  }
}
