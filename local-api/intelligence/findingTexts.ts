import { countLabel, formatMoney, formatQuantity, type IdleStock } from '@torvi/contracts';
import { findingDays } from './findings.ts';
import type { JudgedProduct } from './judgedProducts.ts';

export const within = `em ${findingDays} dias`;

/** "8 peças", "2,5 m". */
export const pieces = (quantity: number, unit = 'un') =>
  unit === 'un' ? countLabel(quantity, 'peça', 'peças') : formatQuantity(quantity, unit);

export const piecesOf = ({ quantity, product }: JudgedProduct) => pieces(quantity, product.unit);

/** The money in what lies idle. What it had cost is told only where all of it is known. */
export function idleReasons({ units, days, valueCents, costCents, unitsWithoutCost }: IdleStock) {
  const still = `${pieces(units)} sem venda há ${days} dias`;
  return {
    why: `${still} ${units === 1 ? 'vale' : 'valem'} ${formatMoney(valueCents)} pelo preço de venda.`,
    whyWithCosts:
      costCents && unitsWithoutCost === 0
        ? `${formatMoney(costCents)} estão em ${still}.`
        : undefined,
  };
}
