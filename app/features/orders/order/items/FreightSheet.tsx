import {
  awaitsFreight,
  countLabel,
  firstName,
  formatMoney,
  type Order,
  whatsappLink,
} from '@torvi/contracts';
import { FormSheet, MoneyField, Notice, OptionCards, toast } from '@torvi/ui';
import { useState } from 'react';
import { useSeenValues } from '#core/api/useSeenValues.ts';
import { openAsyncUrl } from '#core/browser/openLink.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useUpdateOrder } from '../../api/orderActions.ts';
import { fetchOrder, useOrderObserver } from '../../api/orders.ts';
import { amountDue } from '../../shared/orderFacts.ts';
import { freightMessage, paymentDeadline } from '../../shared/orderMessages.ts';
import type { OrderSheetProps } from '../OrderSheetProps.ts';
import { refundLabel, refundOptions, refundParts } from '../returns/refund.ts';
import { useRefundToast } from '../returns/useRefundToast.ts';
import { freightActionLabel } from './freightRows.ts';

const hourMs = 60 * 60 * 1000;

/** Id of the last reminder to tell a customer the delivery fee. A new reminder replaces it. */
let reminderId = '';

/** Sets or changes the delivery fee after the customer has placed the order. */
export function FreightSheet({ order, open, onOpenChange }: OrderSheetProps) {
  // Undefined: the user hasn't changed the fee, so the field shows the order's fee, even if that changes.
  const [typedFeeCents, setFeeCents] = useState<number | null>();
  const hasTyped = typedFeeCents !== undefined;
  const deliveryFeeCents = hasTyped ? typedFeeCents : order.deliveryFeeCents || null;
  const orderAtInput = useSeenValues(order, typedFeeCents);
  const { company } = useMe();
  const observerOf = useOrderObserver();
  const update = useUpdateOrder();
  const tell = useRefundToast(order);
  const [refund, setRefund] = useState<'credit' | 'cash'>(order.customerId ? 'credit' : 'cash');
  const loweredCents = order.deliveryFeeCents - (deliveryFeeCents ?? order.deliveryFeeCents);
  const excessCents = Math.max(0, loweredCents - amountDue(order));
  const givesBack = usePermission(['orders.manage', 'sales.cancel'], 'any');
  // Part of the refund that is left after the customer's debt (*fiado*). 0: the lower freight only reduces that debt.
  const paidBackCents = refundParts(order, 'cash', excessCents).leftCents;
  const question = `O que fazer com os ${formatMoney(paidBackCents)} já pagos?`;
  const hasFreeFreight = awaitsFreight(order) && order.shippingQuote?.couponFreeShipping;
  const awaitsOldAmount = order.charges.some(({ status }) => status === 'pending');

  function save() {
    if (deliveryFeeCents === null) return;
    update.mutate(
      { order: orderAtInput, deliveryFeeCents, ...(excessCents > 0 && { refund }) },
      {
        onSuccess(after) {
          const deadline = paymentDeadline(after);
          if (deadline) askToTell(after, deadline);
          else {
            const cashCents = (after.refundedCashCents ?? 0) - (order.refundedCashCents ?? 0);
            if (cashCents > 0) tell(after, [`Devolva ${formatMoney(cashCents)} em dinheiro.`]);
          }
          onOpenChange(false);
        },
      },
    );
  }

  /**
   * Reminds the user to tell the customer the delivery fee, since she has to pay the new total online before the
   * deadline. The reminder disappears when the order is paid or canceled.
   */
  function askToTell(after: Order, deadline: string) {
    const hours = Math.max(1, Math.round((Date.parse(deadline) - Date.now()) / hourMs));
    const name = firstName(after.customerName);
    toast.dismiss(reminderId);
    reminderId = toast.warning('Avise a cliente do frete.', {
      onClose: observerOf(after.id).subscribe(({ data }) => {
        if (data && !paymentDeadline(data)) toast.dismiss(reminderId);
      }),
      description: `Sem o pagamento em ${countLabel(hours, 'hora', 'horas')}, o pedido é cancelado.`,
      duration: Number.POSITIVE_INFINITY,
      action: {
        label: name ? `Avisar ${name}` : 'WhatsApp',
        onClick() {
          // The order may have been paid or changed since the reminder appeared.
          openAsyncUrl(async () => {
            const latest = await fetchOrder(after.id);
            return whatsappLink(latest.customerPhone, freightMessage(latest, company));
          }).catch(() =>
            toast.error('Não foi possível abrir a mensagem. Tente de novo pelo pedido.'),
          );
        },
      },
    });
  }

  function nameOfPress() {
    if (deliveryFeeCents === null) return 'Informe o valor';
    if (excessCents > 0 && givesBack) return refundLabel(order, refund, excessCents);
    return deliveryFeeCents > 0 ? `Cobrar ${formatMoney(deliveryFeeCents)}` : 'Dar frete grátis';
  }

  return (
    <FormSheet
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      title={freightActionLabel(order)}
      submitLabel={nameOfPress()}
      canSubmit={deliveryFeeCents !== null && (excessCents === 0 || givesBack)}
      isSending={update.isPending}
      onSubmit={save}
    >
      {hasFreeFreight && (
        <Notice tone="info">
          O pedido tem o cupom de frete grátis {order.couponCode}. Informe {formatMoney(0)}.
        </Notice>
      )}
      <MoneyField
        label="Frete"
        hint={
          awaitsOldAmount &&
          'A cobrança em aberto não inclui o frete e será cancelada. Envie de novo o link do pedido.'
        }
        autoFocus
        value={deliveryFeeCents}
        onChange={setFeeCents}
      />
      {excessCents > 0 && !givesBack && (
        <Notice tone="warning" role="alert">
          {formatMoney(excessCents)} do frete já foram pagos, e você não tem permissão para devolver
          dinheiro. Peça a quem cuida dos pedidos.
        </Notice>
      )}
      {paidBackCents > 0 && givesBack && (
        <section className="grid grid-cols-1 gap-2">
          <h3 className="font-semibold">{question}</h3>
          <OptionCards
            aria-label={question}
            columns={1}
            value={refund}
            onChange={setRefund}
            options={refundOptions(order)}
          />
        </section>
      )}
    </FormSheet>
  );
}
