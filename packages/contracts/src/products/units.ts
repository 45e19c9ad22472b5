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

/** For adding up different goods. Kilos can't be added to pieces: what is weighed or measured counts as one. */
export const inPieces = (quantity: number, unit: string): number =>
  isFractionalUnit(unit) ? Math.min(1, Math.ceil(quantity)) : quantity;
