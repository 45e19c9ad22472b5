import { Card, IconButton, PriceTag } from '@torvi/ui';
import CheckCircle from '~icons/ph/check-circle-fill';
import Trash from '~icons/ph/trash';
import type { PaymentEntry } from '../cart/sale.ts';

interface AddedPaymentsProps {
  payments: readonly PaymentEntry[];
  onRemove: (payment: PaymentEntry) => void;
}

export function AddedPayments({ payments, onRemove }: AddedPaymentsProps) {
  if (payments.length === 0) return null;
  return (
    <Card>
      <ul className="divide-y divide-line">
        {payments.map((payment, index) => (
          <li
            // biome-ignore lint/suspicious/noArrayIndexKey: rows hold no state, and two may be the same.
            key={index}
            className="flex min-h-15 animate-appear items-center gap-3 py-2 pr-2.5 pl-4"
          >
            <CheckCircle aria-hidden="true" className="size-6 shrink-0 text-success" />
            <span className="line-clamp-2 min-w-0 grow font-medium">
              {payment.label}
              {(payment.installments ?? 1) > 1 && ` · ${payment.installments}x`}
            </span>
            <PriceTag cents={payment.amountCents} />
            <IconButton
              // After a removal, the new key replaces all buttons, so that none keeps the focus. Otherwise, pressing
              // Enter again would remove the next payment.
              key={payments.length}
              variant="danger"
              aria-label={`Remover pagamento em ${payment.label}`}
              onClick={() => onRemove(payment)}
            >
              <Trash />
            </IconButton>
          </li>
        ))}
      </ul>
    </Card>
  );
}
