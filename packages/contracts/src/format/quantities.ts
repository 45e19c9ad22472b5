import { decimalText, numberFormatter, roundToDecimals } from './numbers.ts';

/** Quantities are kept to 3 decimals: grams of a kilo, millimetres of a metre. */
export function roundQty(quantity: number): number {
  return roundToDecimals(quantity, 3);
}

/** 2 → "2", 1.5 kg → "1,5 kg", 2 par → "2 pares". Plain units ("un") go without saying. */
export function formatQuantity(quantity: number, unit = 'un', locale = 'pt-BR'): string {
  const number =
    locale === 'pt-BR'
      ? decimalText(quantity, 0, 3)
      : numberFormatter(locale, { maximumFractionDigits: 3 }).format(quantity);
  return unit === 'un' ? number : `${number} ${unitOf(quantity, unit)}`;
}

/** As it is written after a quantity: "2 pares". The other units are abbreviations, which stay as they are. */
export function unitOf(quantity: number, unit: string): string {
  return unit === 'par' && Math.abs(quantity) !== 1 ? 'pares' : unit;
}

/** In front of the goods' own name: "2x", "2 pares", "0,35 kg". */
export function quantityPrefix(quantity: number, unit: string): string {
  return formatQuantity(quantity, unit) + (unit === 'un' ? 'x' : '');
}

/** What is counted, which may come in parts: 1 → "1 peça", 1.5 → "1,5 peças". */
export function countLabel(count: number, singular: string, plural: string): string {
  return `${formatQuantity(count)} ${Math.abs(count) === 1 ? singular : plural}`;
}

/** "Resta 1,5 kg", "Restam 2": what is less than two is one. */
export const verbOf = (quantity: number, one: string, several: string): string =>
  quantity < 2 ? one : several;

/** One of what is counted: "R$ 5,00 por peça", "R$ 23,69/kg". */
export const pieceOf = (unit: string): string => (unit === 'un' ? 'peça' : unit);

/** "as 2 cx", "os 2 kg". A shop's own unit tells it by its ending: "lata", "rolo". */
export const isFeminine = (unit: string): boolean => /^(un|cx)$|a$/i.test(unit);

/** Goods as shops count them: "8 peças", "2,5 m". */
export function piecesLabel(quantity: number, unit = 'un'): string {
  return unit === 'un' ? countLabel(quantity, 'peça', 'peças') : formatQuantity(quantity, unit);
}
