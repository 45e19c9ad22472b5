import { type CashTotals, countLabel, sumOf, withNonBreakingSpaces } from '@torvi/contracts';
import { useMoney } from '#core/money/useMoney.ts';
import { BreakdownRow } from './BreakdownRow.tsx';

/**
 * Lists the sales of a cash session by payment method. The change given, the payments of customer debts and the card
 * fees are listed below the total.
 */
export function SalesByMethodList({ totals }: { totals: CashTotals }) {
  const inProgress = inProgressText(totals, useMoney());
  const { byMethod, salesCount, changeGivenCents, fiadoReceivedCents, feesCents } = totals;
  const remarks = [
    { label: 'Troco entregue (já descontado)', cents: changeGivenCents },
    { label: 'Fiado recebido (todas as formas)', cents: fiadoReceivedCents },
    { label: 'Taxas das maquininhas', cents: feesCents },
  ].filter(({ cents }) => cents !== 0);
  const sales = withNonBreakingSpaces(countLabel(salesCount, 'venda', 'vendas'));

  return (
    <>
      {byMethod.length === 0 ? (
        <p className="text-label text-ink-3">Nenhuma venda neste caixa ainda.</p>
      ) : (
        <ul className="[&>li+li]:border-t [&>li+li]:border-line">
          {byMethod.map(({ method, label, isByCredit, amountCents }) => (
            <BreakdownRow
              key={label}
              label={method === 'store_credit' && !isByCredit ? `${label} (a receber)` : label}
              cents={amountCents}
            />
          ))}
          <BreakdownRow strong label={`Total vendido · ${sales}`} cents={soldCents(totals)} />
        </ul>
      )}
      {inProgress && <p className="text-balance text-caption text-ink-3">{inProgress}</p>}
      {remarks.length > 0 && (
        <ul className="mt-1.5">
          {remarks.map((remark) => (
            <BreakdownRow key={remark.label} muted {...remark} />
          ))}
        </ul>
      )}
    </>
  );
}

export const soldCents = ({ byMethod }: CashTotals) =>
  sumOf(byMethod, ({ amountCents }) => amountCents);

/** Explains why the total differs from that of other reports. Undefined: all its orders are completed. */
export const inProgressText = (
  { inProgressCents }: CashTotals,
  money: (cents: number) => string,
): string | undefined =>
  inProgressCents > 0
    ? `Inclui ${withNonBreakingSpaces(money(inProgressCents))} de pedidos ainda não concluídos.`
    : undefined;
