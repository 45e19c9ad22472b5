/** Describes the difference between counted and expected cash: "Confere", "Sobra de R$ 5,00", "Falta de R$ 5,00". */
export function differenceText(cents: number, money: (cents: number) => string): string {
  if (cents === 0) return 'Confere';
  return cents > 0 ? `Sobra de ${money(cents)}` : `Falta de ${money(-cents)}`;
}

/** Returns the text colour for a difference: green for none, yellow for a surplus, red for missing cash. */
export function differenceClass(cents: number): string {
  if (cents === 0) return 'text-success';
  return cents > 0 ? 'text-warning' : 'text-danger';
}
