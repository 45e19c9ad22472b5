import {
  creditMethod,
  formatMoney,
  formatOrderNumber,
  type Order,
  type PaymentMethod,
} from '@torvi/contracts';
import { Field, FormSheet, MoneyInput, Notice, SwitchRow, toast } from '@torvi/ui';
import { useState } from 'react';
import { usePermission } from '#core/session/usePermission.ts';
import { useAddOrderPayments } from '../../api/orderActions.ts';
import { amountDue, isFreightOpen } from '../../shared/orderFacts.ts';
import { PaymentMethodFields } from '../../shared/paying/PaymentMethodFields.tsx';
import { PaymentMethodPicker } from '../../shared/paying/PaymentMethodPicker.tsx';
import { creditUse } from '../../shared/paying/storeCredit.ts';
import { usePaymentChoice } from '../../shared/paying/usePaymentChoice.ts';
import { OrderPixCode } from '../../shared/pix/OrderPixCode.tsx';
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
  const { methods, method, picker, fields, payment, isShort, missing, changeCents } =
    usePaymentChoice(amountCents, order.creditCents);
  const add = useAddOrderPayments();

  const isInProgress = !['completed', 'canceled'].includes(order.status) && !order.isConditional;
  const mayComplete = isInProgress && amountCents === due && !isFreightOpen(order);
  const complete = mayComplete && wantsCompletion;
  const mostCents = method?.id === creditMethod.id ? (order.creditCents ?? 0) : due;
  const isBookable = amountCents > 0 && amountCents <= Math.min(due, mostCents) && !isShort;
  const disabledReasons = useCreditReasons(methods, order.customerId);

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
    if (!payment) return;
    setTypedCents(amountCents);
    add.mutate({ id: order.id, payments: [payment], complete }, { onSuccess: finish });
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
        (complete
          ? `Receber ${formatMoney(amountCents)} e concluir`
          : `Registrar ${formatMoney(amountCents)}`)
      }
      canSubmit={payment !== undefined && isBookable}
      isSending={add.isPending}
      onSubmit={send}
    >
      <section className="grid grid-cols-1 gap-2">
        <h3 className="font-semibold">Forma de pagamento</h3>
        {methods.length > 0 ? (
          <PaymentMethodPicker
            {...picker}
            onChange={(id) => {
              picker.onChange(id);
              const { creditCents = 0 } = order;
              if (id === creditMethod.id && creditCents < amountCents) setTypedCents(creditCents);
            }}
            disabledReasons={disabledReasons}
            creditCents={order.creditCents}
          />
        ) : (
          <p className="text-ink-2">
            Nenhuma forma de pagamento ativa. Ative em Configurações › Formas de pagamento e Pix.
          </p>
        )}
      </section>
      <Field label="Valor" {...adviceFor(order, amountCents, mostCents)}>
        {(control) => (
          <MoneyInput
            {...control}
            className="[&_input]:h-14 [&_input]:text-heading [&_input]:font-semibold"
            value={amountCents}
            onChange={setTypedCents}
          />
        )}
      </Field>
      <PaymentMethodFields {...fields} />
      {method?.type === 'pix' && <OrderPixCode orderId={order.id} amountCents={amountCents} />}
      {method?.type === 'store_credit' && (
        <Notice>
          {creditUse(order.customerName, order.creditCents ?? 0, amountCents) ?? (
            <>
              O valor vai para a conta de <b className="font-semibold">{order.customerName}</b> no
              fiado. Ela paga depois e você dá baixa em Clientes.
            </>
          )}
        </Notice>
      )}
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

function adviceFor(order: Order, amountCents: number, mostCents: number) {
  const due = amountDue(order);
  if (order.status === 'canceled') return { error: 'Este pedido foi cancelado.' };
  if (due <= 0) return { hint: 'Este pedido já está pago.' };
  if (amountCents > due) return { error: `Maior que o valor em aberto (${formatMoney(due)}).` };
  if (amountCents > mostCents) return { error: `Só há ${formatMoney(mostCents)} de crédito.` };
  if (amountCents <= 0 || amountCents === due) return {};
  return { hint: `Depois deste pagamento ainda faltará ${formatMoney(due - amountCents)}.` };
}

/** Fiado needs the right to it and somebody to owe the money. */
function useCreditReasons(methods: readonly PaymentMethod[], customerId: string | null) {
  const maySell = usePermission('customers.fiado');
  if (maySell && customerId) return {};
  const reason = maySell ? 'Vincule um cliente ao pedido' : 'Sem permissão para fiado';
  const onCredit = methods.filter(
    ({ id, type }) => type === 'store_credit' && id !== creditMethod.id,
  );
  return Object.fromEntries(onCredit.map(({ id }) => [id, reason]));
}
