import { decimalText, numberFormatter, roundToDecimals } from './numbers.ts';

/** Quantities are kept to 3 decimals: grams of a kilo, millimetres of a metre. */
export function roundQty(quantity: number): number {
  return roundToDecimals(quantity, 3);
}

/** 2 → "2", 1.5 kg → "1,5 kg". Plain units ("un") go without saying. */
export function formatQuantity(quantity: number, unit = 'un', locale = 'pt-BR'): string {
  const number =
    locale === 'pt-BR'
      ? decimalText(quantity, 0, 3)
      : numberFormatter(locale, { maximumFractionDigits: 3 }).format(quantity);
  return unit === 'un' ? number : `${number} ${unit}`;
}

/** What is counted, which may come in parts: 1 → "1 peça", 1.5 → "1,5 peças". */
export function countLabel(count: number, singular: string, plural: string): string {
  return `${formatQuantity(count)} ${Math.abs(count) === 1 ? singular : plural}`;
}

/** Goods as shops count them: "8 peças", "2,5 m". */
export function piecesLabel(quantity: number, unit = 'un'): string {
  return unit === 'un' ? countLabel(quantity, 'peça', 'peças') : formatQuantity(quantity, unit);
}
