/** Counted less expected, in words. */
export function differenceText(cents: number, money: (cents: number) => string): string {
  if (cents === 0) return 'Confere';
  return cents > 0 ? `Sobra de ${money(cents)}` : `Falta de ${money(-cents)}`;
}
