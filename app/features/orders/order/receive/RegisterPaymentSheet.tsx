/*
 * Shows the sheet that records a payment for an order and can complete the order in the same
 * request. The payment choice hook holds the amount, credit and payments; this component derives
 * from it whether sending is possible, whether completion is offered, and the texts. After
 * success, the updated order from the server decides what the message says, and the sheet closes.
 */
import { awaitsFreight, formatMoney, formatOrderNumber, type Order } from '@torvi/contracts';
import { FormSheet, MoneyField, SwitchRow, toast } from '@torvi/ui';
import { useState } from 'react';
import { useAddOrderPayments } from '../../api/orderActions.ts';
import { amountDue } from '../../shared/orderFacts.ts';
import { OrderPaymentFields } from '../../shared/paying/OrderPaymentFields.tsx';
import { type PaymentChoice, usePaymentChoice } from '../../shared/paying/usePaymentChoice.ts';
import type { OrderSheetProps } from '../OrderSheetProps.ts';

interface RegisterPaymentSheetProps extends OrderSheetProps {
  /** Initial state of the switch "Concluir o pedido agora". */
  completeByDefault: boolean;
}

export function RegisterPaymentSheet({
  order,
  open,
  onOpenChange,
  completeByDefault,
}: RegisterPaymentSheetProps) {
  const due = amountDue(order);
  const [wantsCompletion, setWantsCompletion] = useState(completeByDefault);
  const choice = usePaymentChoice(order, amountDue);
  const { recordAtInput, amountCents, restCents, creditPaysAll, payments } = choice;
  // Holds either false or the text that says what is missing. The text replaces the submit label
  // and also blocks sending.
  const missing = choice.missing || (isTypedTooHigh(choice) && 'Maior que o valor em aberto');
  const add = useAddOrderPayments();

  const isInProgress = !['completed', 'canceled'].includes(order.status) && !order.isConditional;
  // Completion needs a payment of exactly the rest. With 8000 cents open, typing 5000 hides the
  // switch, and `complete` becomes false even though wantsCompletion keeps its value for when the
  // amount is 8000 again.
  const mayComplete = isInProgress && amountCents === restCents && !awaitsFreight(order);
  const complete = mayComplete && wantsCompletion;

  function finish(updated: Order) {
    const rest = amountDue(updated);
    // Change to hand back takes precedence over a remaining debt, as the description has room for
    // one text.
    const detail =
      choice.changeCents > 0
        ? `Troco: ${formatMoney(choice.changeCents)}`
        : rest > 0
          ? `Ainda falta receber ${formatMoney(rest)}.`
          : undefined;
    // The wish alone isn't enough: the order that came back must have the completed status too.
    const isDone = wantsCompletion && updated.status === 'completed';
    toast.success(isDone ? 'Venda concluída!' : 'Pagamento registrado!', { description: detail });
    onOpenChange(false);
  }

  const send = () =>
    add.mutate(
      { order: recordAtInput, payments, complete },
      { onSuccess: finish, onError: choice.noteFailure },
    );

  return (
    <FormSheet
      isSteady
      open={open}
      onOpenChange={onOpenChange}
      title="Registrar pagamento"
      description={`${formatOrderNumber(order.number)} · Falta receber ${formatMoney(due)}`}
      submitLabel={missing || submitLabel(choice, complete)}
      canSubmit={!missing && payments.length > 0}
      isSending={add.isPending}
      onSubmit={send}
    >
      <OrderPaymentFields title="Forma de pagamento" order={order} choice={choice}>
        {!creditPaysAll && (
          <MoneyField
            label="Valor"
            {...adviceFor(order, choice)}
            inputSize="xl"
            value={amountCents}
            onChange={choice.setAmountCents}
          />
        )}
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

function submitLabel(
  { amountCents, usedCreditCents, paysOnlyByCredit }: PaymentChoice,
  complete: boolean,
) {
  const amount = formatMoney(amountCents);
  // Here the label names the credit used, not the amount in the money field.
  if (paysOnlyByCredit) {
    return complete ? 'Concluir com o crédito' : `Usar ${formatMoney(usedCreditCents)} de crédito`;
  }
  return complete ? `Receber ${amount} e concluir` : `Registrar ${amount}`;
}

/**
 * Tells whether the user has typed more than what is due. If a colleague has lowered what is due, an amount that wasn't
 * typed is too high, too. But it can be sent: the server refuses it, and the form then takes the new amount.
 */
const isTypedTooHigh = ({ isTyped, amountCents, restCents }: PaymentChoice) =>
  isTyped && amountCents > restCents;

/**
 * Returns the error or hint for the money field. A canceled or already paid order is reported
 * first, since the typed amount no longer matters then.
 */
function adviceFor(order: Order, choice: PaymentChoice) {
  const due = amountDue(order);
  if (order.status === 'canceled') return { error: 'Este pedido foi cancelado.' };
  if (due <= 0) return { hint: 'Este pedido já está pago.' };
  const { amountCents, restCents } = choice;
  if (isTypedTooHigh(choice)) {
    return { error: `Maior que o valor em aberto (${formatMoney(restCents)}).` };
  }
  const leftCents = restCents - amountCents;
  // With 10000 cents due and open, typing 4000 leaves 6000 and shows the hint. Typing 0 leaves the
  // full 10000, which isn't a part payment, so no hint appears.
  const isPart = leftCents > 0 && leftCents < due;
  return isPart ? { hint: `Depois deste pagamento ainda faltará ${formatMoney(leftCents)}.` } : {};
}
