import { formatMoney, type IdleStock, piecesLabel } from '@torvi/contracts';
import { findingDays } from './findings.ts';
import type { JudgedProduct } from './judgedProducts.ts';

export const within = `em ${findingDays} dias`;

export const soldPiecesText = ({ quantity, product }: JudgedProduct) =>
  piecesLabel(quantity, product.unit);

export const lossText = (loss: JudgedProduct) =>
  `vendeu ${soldPiecesText(loss)} e deu ${formatMoney(-(loss.profitCents ?? 0))} de prejuízo ${within}.`;

/** Returns sentences about the value of unsold stock. `whyWithCosts` undefined: the cost of some pieces is unknown. */
export function idleReasons({ units, days, valueCents, costCents, unitsWithoutCost }: IdleStock) {
  const still = `${piecesLabel(units)} sem venda há ${days} dias`;
  return {
    why: `${still} ${units === 1 ? 'vale' : 'valem'} ${formatMoney(valueCents)} pelo preço de venda.`,
    whyWithCosts:
      costCents && unitsWithoutCost === 0
        ? `${formatMoney(costCents)} estão em ${still}.`
        : undefined,
  };
}
