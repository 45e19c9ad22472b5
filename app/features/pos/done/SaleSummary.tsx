import { formatMoney, paymentName, quantityPrefix, variantText } from '@torvi/contracts';
import { Card } from '@torvi/ui';
import type { CompletedSale } from './completedSale.ts';

/**
 * Shows the items and payments of a sale. Privacy mode hides nothing here, because the customer may want to check the
 * amounts.
 */
export function SaleSummary({ sale }: { sale: CompletedSale }) {
  return (
    <Card className="divide-y divide-line">
      <p className="flex items-baseline justify-between gap-3 px-4 py-3">
        <span className="font-semibold">Total</span>
        <span className="font-figures text-figure-lg font-semibold tabular-nums">
          {formatMoney(sale.totalCents)}
        </span>
      </p>
      <ul className="max-h-44 overflow-y-auto px-4 py-2.5 text-label">
        {sale.lines.map((line, index) => {
          const variant = variantText(line.variantName);
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes, and articles may repeat.
            <li key={index} className="flex justify-between gap-3 py-1">
              <span className="min-w-0 wrap-anywhere">
                <span className="text-ink-3 tabular-nums">
                  {quantityPrefix(line.quantity, line.unit)}{' '}
                </span>
                {line.name}
                {variant && <span className="text-ink-3"> · {variant}</span>}
              </span>
              <span className="shrink-0 tabular-nums">{formatMoney(line.totalCents)}</span>
            </li>
          );
        })}
      </ul>
      {sale.returnBy && <p className="px-4 py-3 font-semibold">{sale.returnBy}</p>}
      {(sale.payments.length > 0 || sale.dueCents > 0) && (
        <div className="px-4 py-2.5 text-label">
          {sale.payments.map((payment, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: as above.
            <p key={index} className="flex justify-between gap-3 py-1">
              <span className="min-w-0 wrap-anywhere text-ink-2">{paymentName(payment)}</span>
              <span className="shrink-0 font-medium tabular-nums">
                {formatMoney(payment.amountCents)}
              </span>
            </p>
          ))}
          {sale.dueCents > 0 && (
            <p className="py-1 font-semibold text-warning">
              Pagamento pendente: {formatMoney(sale.dueCents)}
            </p>
          )}
        </div>
      )}
    </Card>
  );
}
