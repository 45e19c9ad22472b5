import { formatMoney } from '@torvi/contracts';
import { Field, FormSheet, MoneyInput, toast } from '@torvi/ui';
import { useState } from 'react';
import { useUpdateOrder } from '../../api/orderActions.ts';
import type { OrderSheetProps } from '../OrderSheetProps.ts';
import { freightAction } from './freightRows.ts';

/** What was agreed with the customer after she ordered. */
export function FreightSheet({ order, open, onOpenChange }: OrderSheetProps) {
  const [deliveryFeeCents, setFeeCents] = useState(order.deliveryFeeCents || null);
  const update = useUpdateOrder();
  const awaitsOldAmount = order.charges.some(({ status }) => status === 'pending');

  function save() {
    if (deliveryFeeCents === null) return;
    update.mutate(
      { id: order.id, deliveryFeeCents },
      {
        onSuccess({ totalCents }) {
          toast.success(`Total com o frete: ${formatMoney(totalCents)}`);
          onOpenChange(false);
        },
      },
    );
  }

  return (
    <FormSheet
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      title={freightAction(order)}
      description="O valor combinado entra no total do pedido."
      submitLabel={
        deliveryFeeCents === null
          ? 'Informe o valor'
          : deliveryFeeCents > 0
            ? `Cobrar ${formatMoney(deliveryFeeCents)}`
            : 'Dar frete grátis'
      }
      canSubmit={deliveryFeeCents !== null}
      isSending={update.isPending}
      onSubmit={save}
    >
      <Field
        label="Frete"
        hint={
          awaitsOldAmount &&
          'A cobrança em aberto, sem o frete, é cancelada. Envie de novo o link do pedido.'
        }
      >
        {(control) => (
          <MoneyInput {...control} autoFocus value={deliveryFeeCents} onChange={setFeeCents} />
        )}
      </Field>
    </FormSheet>
  );
}
