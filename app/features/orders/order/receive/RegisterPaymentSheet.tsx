import { formatMoney, formatOrderNumber, type Order } from '@torvi/contracts';
import { FormSheet, MoneyField, SwitchRow, toast } from '@torvi/ui';
import { useState } from 'react';
import { useAddOrderPayments } from '../../api/orderActions.ts';
import { amountDue, isFreightOpen } from '../../shared/orderFacts.ts';
import { OrderPaymentFields } from '../../shared/paying/OrderPaymentFields.tsx';
import { usePaymentChoice } from '../../shared/paying/usePaymentChoice.ts';
import type { OrderSheetProps } from '../OrderSheetProps.ts';

interface RegisterPaymentSheetProps extends OrderSheetProps {
  /** It was opened to finish the order. */
  completeByDefault: boolean;
}

/** Money that came in for an order after it was made. */
export function RegisterPaymentSheet({
  order,
  open,
  onOpenChange,
  completeByDefault,
}: RegisterPaymentSheetProps) {
  const due = amountDue(order);
  // Until somebody types, it is what is due, also when that changes meanwhile.
  const [typedCents, setTypedCents] = useState<number | null>(null);
  const amountCents = typedCents ?? due;
  const [wantsCompletion, setWantsCompletion] = useState(completeByDefault);
  const choice = usePaymentChoice(amountCents, order);
  const { isByCredit, missing, changeCents, payments } = choice;
  const add = useAddOrderPayments();

  const isInProgress = !['completed', 'canceled'].includes(order.status) && !order.isConditional;
  const mayComplete = isInProgress && amountCents === due && !isFreightOpen(order);
  const complete = mayComplete && wantsCompletion;

  function finish(updated: Order) {
    const rest = amountDue(updated);
    const detail =
      changeCents > 0
        ? `Troco: ${formatMoney(changeCents)}`
        : rest > 0
          ? `Ainda falta receber ${formatMoney(rest)}.`
          : undefined;
    const isDone = wantsCompletion && updated.status === 'completed';
    toast.success(isDone ? 'Venda concluída!' : 'Pagamento registrado!', { description: detail });
    onOpenChange(false);
  }

  function send() {
    setTypedCents(amountCents);
    add.mutate({ id: order.id, payments, complete }, { onSuccess: finish });
  }

  return (
    <FormSheet
      isSteady
      open={open}
      onOpenChange={onOpenChange}
      title="Registrar pagamento"
      description={`${formatOrderNumber(order.number)} · Falta receber ${formatMoney(due)}`}
      submitLabel={
        missing ||
        (!complete
          ? `Registrar ${formatMoney(choice.amountCents || amountCents)}`
          : isByCredit
            ? 'Concluir com o crédito'
            : `Receber ${formatMoney(choice.amountCents)} e concluir`)
      }
      canSubmit={!missing && amountCents > 0 && amountCents <= due}
      isSending={add.isPending}
      onSubmit={send}
    >
      <OrderPaymentFields title="Forma de pagamento" order={order} choice={choice}>
        <MoneyField
          label="Valor"
          {...adviceFor(order, amountCents)}
          inputSize="xl"
          value={amountCents}
          onChange={setTypedCents}
        />
      </OrderPaymentFields>
      {mayComplete && (
        <SwitchRow
          title="Concluir o pedido agora"
          description="Marca como entregue e move para o histórico de vendas."
          checked={wantsCompletion}
          onCheckedChange={setWantsCompletion}
        />
      )}
    </FormSheet>
  );
}

function adviceFor(order: Order, amountCents: number) {
  const due = amountDue(order);
  if (order.status === 'canceled') return { error: 'Este pedido foi cancelado.' };
  if (due <= 0) return { hint: 'Este pedido já está pago.' };
  if (amountCents > due) return { error: `Maior que o valor em aberto (${formatMoney(due)}).` };
  if (amountCents <= 0 || amountCents === due) return {};
  return { hint: `Depois deste pagamento ainda faltará ${formatMoney(due - amountCents)}.` };
}
