import { decimalText, numberFormatter, roundToDecimals } from './numbers.ts';

/** Rounds a quantity to 3 decimals, which is enough for grams of a kilo or millimetres of a metre. */
export function roundQty(quantity: number): number {
  return roundToDecimals(quantity, 3);
}

/** Formats a quantity with its unit: 1.5 kg → "1,5 kg", 2 par → "2 pares". The unit "un" is left out: 2 → "2". */
export function formatQuantity(quantity: number, unit = 'un', locale = 'pt-BR'): string {
  const number =
    locale === 'pt-BR'
      ? decimalText(quantity, 0, 3)
      : numberFormatter(locale, { maximumFractionDigits: 3 }).format(quantity);
  return unit === 'un' ? number : `${number} ${unitOf(quantity, unit)}`;
}

/**
 * Returns the unit as it is written after a quantity. Only "par" has a plural, "pares"; other units are abbreviations.
 */
export function unitOf(quantity: number, unit: string): string {
  return unit === 'par' && Math.abs(quantity) !== 1 ? 'pares' : unit;
}

/** Formats a quantity that stands before a product's name: "2x", "2 pares", "0,35 kg". */
export function quantityPrefix(quantity: number, unit: string): string {
  return formatQuantity(quantity, unit) + (unit === 'un' ? 'x' : '');
}

/** Formats a count with its noun: 1 → "1 peça", 1.5 → "1,5 peças". */
export function countLabel(count: number, singular: string, plural: string): string {
  return `${formatQuantity(count)} ${Math.abs(count) === 1 ? singular : plural}`;
}

/** Chooses the verb form for a quantity. Portuguese uses the singular below 2: "Resta 1,5 kg", "Restam 2". */
export const verbOf = (quantity: number, one: string, several: string): string =>
  quantity < 2 ? one : several;

/** Returns the word for one unit, as in "R$ 5,00 por peça" or "R$ 23,69/kg". */
export const singularUnit = (unit: string): string => (unit === 'un' ? 'peça' : unit);

/**
 * Tells whether a unit needs the feminine article: "as 2 cx", but "os 2 kg". Units that a store has added, such as
 * "lata" or "rolo", are feminine if they end in "a".
 */
export const isFeminine = (unit: string): boolean => /^(un|cx)$|a$/i.test(unit);

/** Formats a quantity of goods, with "peças" for the unit "un": "8 peças", "2,5 m". */
export function piecesLabel(quantity: number, unit = 'un'): string {
  return unit === 'un' ? countLabel(quantity, 'peça', 'peças') : formatQuantity(quantity, unit);
}
