/** Counted less expected, in words. */
export function differenceText(cents: number, money: (cents: number) => string): string {
  if (cents === 0) return 'Confere';
  return cents > 0 ? `Sobra de ${money(cents)}` : `Falta de ${money(-cents)}`;
}

/** The colour of these words. */
export function differenceClass(cents: number): string {
  if (cents === 0) return 'text-success';
  return cents > 0 ? 'text-warning' : 'text-danger';
}
