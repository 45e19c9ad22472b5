/*
 * Condenses a payment method's fee, instalments, waiting time and account into one line of text.
 * Facts that don't apply become false or empty, and `joined` leaves them out together with their
 * separator.
 */
import { countLabel, formatMoney, joined, type PaymentMethod, percentText } from '@torvi/contracts';

/** Summarizes a payment method: "Taxa 4,99% · até 12x · recebe em 30 dias · cai em Banco". */
export function methodSummary(method: PaymentMethod, accountName?: string | null): string {
  const { type, maxInstallments, daysToReceive } = method;
  const hasInstallments = type === 'credit_card' && maxInstallments > 1;
  const facts = [
    feeText(method),
    hasInstallments && `até ${maxInstallments}x`,
    daysToReceive === 0
      ? 'recebe na hora'
      : `recebe em ${countLabel(daysToReceive, 'dia', 'dias')}`,
    accountName && `cai em ${accountName}`,
  ];
  return joined(' · ', facts);
}

function feeText({ feePercent, feeFixedCents }: PaymentMethod): string {
  // Zero becomes false here, so 3.5 % and 50 cents give "Taxa 3,5% + R$ 0,50", while 0 % and 50
  // cents give "Taxa R$ 0,50".
  const percent = feePercent > 0 && percentText(feePercent, 2);
  const fixed = feeFixedCents > 0 && formatMoney(feeFixedCents);
  return percent || fixed ? `Taxa ${joined(' + ', [percent, fixed])}` : 'Sem taxa';
}
