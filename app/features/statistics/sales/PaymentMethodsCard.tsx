/*
 * Shows how much was sold through each payment method, as bars and as a table. Both are built from
 * one list sorted by amount, and both take percentages from the same helper, so their order and
 * figures agree. A period without payments gets an empty state and no table.
 */
import { countLabel, formatInteger, percentText, type SalesReport, sumOf } from '@torvi/contracts';
import { useMoney } from '#core/money/useMoney.ts';
import { ChartCard } from '../shared/ChartCard.tsx';
import { ChartEmptyState } from '../shared/ChartEmptyState.tsx';
import { RankedBarList } from '../shared/RankedBarList.tsx';

interface PaymentMethodsCardProps {
  report: SalesReport;
  loading: boolean;
}

export function PaymentMethodsCard({ report, loading }: PaymentMethodsCardProps) {
  const money = useMoney();
  // toSorted returns a new array, so the report received as a prop keeps its order.
  const methods = report.byPaymentMethod.toSorted((a, b) => b.amountCents - a.amountCents);
  const total = sumOf(methods, ({ amountCents }) => amountCents);
  // The total can be 0, and dividing by it would give NaN, so the share is 0% then. Otherwise
  // 30.00 of 120.00 gives 25%.
  const share = (cents: number) => percentText(total === 0 ? 0 : (cents / total) * 100);
  const table = {
    caption: 'Formas de pagamento',
    columns: ['Forma', 'Valor', '%', 'Pagamentos'],
    rows: () =>
      methods.map(({ label, amountCents, count }) => [
        label,
        money(amountCents),
        share(amountCents),
        formatInteger(count),
      ]),
  };
  // The key joins method and label, which keeps entries apart that share a method but carry
  // different labels.
  return (
    <ChartCard
      title="Formas de pagamento"
      subtitle="Quanto foi vendido em cada forma"
      loading={loading}
      table={methods.length > 0 ? table : undefined}
    >
      {methods.length > 0 ? (
        <RankedBarList
          aria-label="Valores por forma de pagamento"
          items={methods.map(({ method, label, amountCents, count }) => ({
            key: method + label,
            label,
            value: amountCents,
            valueLabel: money(amountCents),
            details: [share(amountCents), countLabel(count, 'pagamento', 'pagamentos')],
          }))}
        />
      ) : (
        <ChartEmptyState title="Sem pagamentos no período" />
      )}
    </ChartCard>
  );
}
