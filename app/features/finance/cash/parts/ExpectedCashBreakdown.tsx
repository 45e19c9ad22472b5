import type { CashTotals } from '@torvi/contracts';
import { BreakdownRow } from './BreakdownRow.tsx';

export function ExpectedCashBreakdown({ totals }: { totals: CashTotals }) {
  return (
    <ul>
      <BreakdownRow label="Troco inicial" cents={totals.openingAmountCents} />
      <BreakdownRow label="Vendas em dinheiro" sign="+" cents={totals.cashSalesCents} />
      {totals.fiadoReceivedCashCents !== 0 && (
        <BreakdownRow
          label="Fiado recebido em dinheiro"
          sign="+"
          cents={totals.fiadoReceivedCashCents}
        />
      )}
      <BreakdownRow label="Suprimentos" sign="+" cents={totals.depositsCents} />
      <BreakdownRow label="Sangrias" sign="−" cents={totals.withdrawalsCents} />
      <BreakdownRow strong label="Dinheiro esperado na gaveta" cents={totals.expectedCashCents} />
    </ul>
  );
}
