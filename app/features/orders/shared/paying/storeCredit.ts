import { formatMoney } from '@torvi/contracts';

// What the shop owes a customer, such as for returned pieces, pays for her purchases before she owes anything.

/** Under the method that books on her account. */
export const creditHint = (balanceCents: number): string | undefined =>
  balanceCents > 0 ? `Usa o crédito de ${formatMoney(balanceCents)}` : undefined;

/** Nothing where she pays later. */
export function creditUse(
  name: string | null,
  balanceCents: number,
  amountCents: number,
): string | undefined {
  const usedCents = Math.min(balanceCents, amountCents);
  if (usedCents <= 0) return undefined;
  const use = `Usa ${formatMoney(usedCents)} do crédito que ${name ?? 'o cliente'} tem na loja.`;
  const owedCents = amountCents - usedCents;
  return owedCents > 0 ? `${use} Os outros ${formatMoney(owedCents)} ficam no fiado.` : use;
}
