import { piecesLabel, roundQty } from '../format/quantities.ts';
import { joinList } from '../format/text.ts';

/** Units that products can have. Quantities of a fractional unit may have decimals. */
export const productUnits = [
  { value: 'un', label: 'Unidade (un)', fractional: false },
  { value: 'kg', label: 'Quilo (kg)', fractional: true },
  { value: 'g', label: 'Grama (g)', fractional: true },
  { value: 'l', label: 'Litro (l)', fractional: true },
  { value: 'ml', label: 'Mililitro (ml)', fractional: true },
  { value: 'm', label: 'Metro (m)', fractional: true },
  { value: 'cx', label: 'Caixa (cx)', fractional: false },
  { value: 'pct', label: 'Pacote (pct)', fractional: false },
  { value: 'par', label: 'Par', fractional: false },
] as const;

export type UnitCode = (typeof productUnits)[number]['value'];

/** Tells whether quantities of a unit may have decimals. Units that the store invented never do. */
export function isFractionalUnit(unit: string): boolean {
  return productUnits.some((each) => each.value === unit && each.fractional);
}

/** Units that mean a single item, such as a sack, a roll or a tin. "pt" is left out: it can mean "pote" or "pacote". */
const singlePieces = new Set(
  `un par pc sc saco rl rolo lt lata gl galao br barra bd balde fr frasco jg jogo kit cj conj conjunto
  gf garrafa tb tubo vd vidro resma`.split(/\s+/),
);

/** Tells whether a unit means a single item. Quantities in such units needn't be converted: 2 rolls are 2 pieces. */
export const isSinglePiece = (unit: string) => singlePieces.has(unit.toLowerCase());

/** Tells whether a unit may hold several pieces, such as a box or a dozen. */
export const isPack = (unit: string) => !isFractionalUnit(unit) && !isSinglePiece(unit);

/**
 * Converts a quantity to a number of pieces, for adding up different goods. Goods sold by weight or length count as one
 * piece.
 */
export const inPieces = (quantity: number, unit: string): number =>
  isFractionalUnit(unit) ? Math.min(1, Math.ceil(quantity)) : quantity;

export interface Measure {
  quantity: number;
  unit: string;
}

/** Adds up the quantities of each unit. Different units aren't converted into each other. */
export function sumByUnit(goods: readonly Measure[]): Measure[] {
  const sums = new Map<string, number>();
  for (const { quantity, unit } of goods) {
    if (quantity !== 0) sums.set(unit, roundQty((sums.get(unit) ?? 0) + quantity));
  }
  return [...sums].map(([unit, quantity]) => ({ unit, quantity }));
}

/** Formats the total quantities of different goods: "24 peças e 2 kg". */
export const goodsLabel = (goods: readonly Measure[]): string =>
  joinList(sumByUnit(goods).map(({ quantity, unit }) => piecesLabel(quantity, unit)));

/** Factors for converting between units of the same kind. A pair, such as shoes, counts as one piece. */
const scales: Readonly<Record<string, { kind: string; size: number }>> = {
  un: { kind: 'pieces', size: 1 },
  par: { kind: 'pieces', size: 1 },
  kg: { kind: 'weight', size: 1000 },
  g: { kind: 'weight', size: 1 },
  l: { kind: 'volume', size: 1000 },
  ml: { kind: 'volume', size: 1 },
};

/**
 * Returns the quantity of goods in the given unit, from the first measure that can be converted. If 4 sacks are also
 * listed as 60 kg, the result for "kg" is 60. Null: no measure can be converted.
 */
export function firstQuantityIn(unit: string, measures: readonly Measure[]): number | null {
  const asked = scales[unit];
  for (const [at, measure] of measures.entries()) {
    // Some invoices list "3 boxes" a second time as "3 pieces". The second measure counts the boxes, not the pieces
    // inside, so it is skipped.
    const countsPacks = measures
      .slice(0, at)
      .some(
        (pack) =>
          isPack(pack.unit) && pack.unit !== measure.unit && measure.quantity <= pack.quantity,
      );
    if (countsPacks && !isFractionalUnit(measure.unit)) continue;
    if (measure.unit === unit) return measure.quantity;
    const known = scales[measure.unit];
    if (known && known.kind === asked?.kind) {
      return roundQty((measure.quantity * known.size) / asked.size);
    }
  }
  return null;
}
