import type { CashSession } from '@torvi/contracts';

/** Describes the difference between counted and expected cash: "Confere", "Sobra de R$ 5,00", "Falta de R$ 5,00". */
export function differenceText(cents: number, money: (cents: number) => string): string {
  if (cents === 0) return 'Confere';
  return cents > 0 ? `Sobra de ${money(cents)}` : `Falta de ${money(-cents)}`;
}

/** Tells which difference was shown at closing, if it has changed since. Undefined: it hasn't. */
export function closingDifferenceText(
  { differenceAtClosingCents: cents }: CashSession,
  money: (cents: number) => string,
): string | undefined {
  if (cents === undefined) return undefined;
  return `Diferença no fechamento: ${differenceText(cents, money)}. Mudou depois, por venda sem internet ou devolução corrigida.`;
}

/**
 * Describes cash that came in or went out while the register was closed: "Saída de R$ 120,00 em dinheiro com o caixa
 * fechado."
 */
export const cashWhileClosedText = (cents: number, money: (cents: number) => string) =>
  `${cents < 0 ? 'Saída' : 'Entrada'} de ${money(Math.abs(cents))} em dinheiro com o caixa fechado.`;

/**
 * Explains why the drawer may not hold its opening amount. Undefined: no cash came in or went out after the last count.
 */
export function cashBeforeOpeningText(
  { cashBeforeOpeningCents: cents }: CashSession,
  money: (cents: number) => string,
): string | undefined {
  if (!cents) return undefined;
  return `${cashWhileClosedText(cents, money)} O troco inicial repete a contagem anterior.`;
}

/** Returns the text colour for a difference: green for none, yellow for a surplus, red for missing cash. */
export function differenceClass(cents: number): string {
  if (cents === 0) return 'text-success';
  return cents > 0 ? 'text-warning' : 'text-danger';
}
