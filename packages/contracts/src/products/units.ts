import { piecesLabel, roundQty } from '../format/quantities.ts';
import { joinList } from '../format/text.ts';

/** A fractional unit takes typed decimals, the others whole steps. */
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

/** Products may carry a unit of the shop's own, which is sold in whole steps. */
export function isFractionalUnit(unit: string): boolean {
  return productUnits.some((each) => each.value === unit && each.fractional);
}

/** What is one thing itself: a sack, a roll, a tin. "pt" is missing: it may be a pot or a packet. */
const singlePieces = new Set(
  `un par pc sc saco rl rolo lt lata gl galao br barra bd balde fr frasco jg jogo kit cj conj conjunto
  gf garrafa tb tubo vd vidro resma`.split(/\s+/),
);

/** Pieces stay as many in another unit like this one. */
export const isSinglePiece = (unit: string) => singlePieces.has(unit.toLowerCase());

/** Whatever else is counted may hold several pieces: boxes, dozens, hundreds, displays. */
export const isPack = (unit: string) => !isFractionalUnit(unit) && !isSinglePiece(unit);

/** For adding up different goods. Kilos can't be added to pieces: what is weighed or measured counts as one. */
export const inPieces = (quantity: number, unit: string): number =>
  isFractionalUnit(unit) ? Math.min(1, Math.ceil(quantity)) : quantity;

export interface Measure {
  quantity: number;
  unit: string;
}

/** How much there is of each unit. Kilos can't be added to pieces. */
export function sumByUnit(goods: readonly Measure[]): Measure[] {
  const sums = new Map<string, number>();
  for (const { quantity, unit } of goods) {
    if (quantity !== 0) sums.set(unit, roundQty((sums.get(unit) ?? 0) + quantity));
  }
  return [...sums].map(([unit, quantity]) => ({ unit, quantity }));
}

/** Different goods together: "24 peças e 2 kg". */
export const goodsLabel = (goods: readonly Measure[]): string =>
  joinList(sumByUnit(goods).map(({ quantity, unit }) => piecesLabel(quantity, unit)));

/** What can be worked out without knowing the goods. A pair of what is counted by the piece is one piece. */
const scales: Readonly<Record<string, { kind: string; size: number }>> = {
  un: { kind: 'pieces', size: 1 },
  par: { kind: 'pieces', size: 1 },
  kg: { kind: 'weight', size: 1000 },
  g: { kind: 'weight', size: 1 },
  l: { kind: 'volume', size: 1000 },
  ml: { kind: 'volume', size: 1 },
};

/** How much goods are in a unit, by the first of their measures that tells it: 4 sacks, or 60 kilos. */
export function quantityIn(unit: string, measures: readonly Measure[]): number | null {
  const asked = scales[unit];
  for (const [at, measure] of measures.entries()) {
    // "3 boxes, taxed as 3 pieces" counts the boxes twice, and tells nothing of what is in them.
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
