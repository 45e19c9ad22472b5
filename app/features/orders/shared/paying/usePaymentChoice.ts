import {
  creditMethod,
  formatMoney,
  type Order,
  type PaymentInput,
  type PaymentMethod,
} from '@torvi/contracts';
import { useState } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { enabledPaymentMethods } from '../orderFacts.ts';

export type PaymentChoice = ReturnType<typeof usePaymentChoice>;

/**
 * What is paid now, being put together in a sheet: an amount by one method, with the cash handed over or the
 * instalments, and beside it what the shop owes the customer of an order, as far as that goes.
 */
export function usePaymentChoice(
  dueCents: number,
  { customerId = null, creditCents = 0 }: Partial<Pick<Order, 'customerId' | 'creditCents'>> = {},
) {
  const mayOwe = usePermission('customers.fiado');
  const methods = enabledPaymentMethods(useMe().company.settings.payment.methods);
  const [usesCredit, setUsesCredit] = useState(false);
  const coveredCents = Math.min(creditCents, dueCents);
  const byCreditCents = usesCredit ? coveredCents : 0;
  const restCents = dueCents - byCreditCents;
  const isCovered = byCreditCents > 0 && restCents === 0;

  // Until somebody types, it is all that is left to pay, also when that changes meanwhile.
  const [typedCents, setAmountCents] = useState<number | null>(null);
  const amountCents = isCovered ? 0 : (typedCents ?? restCents);

  const [choice, setChoice] = useState({ methodId: '', receivedCents: 0, installments: 1 });
  const { methodId, receivedCents, installments } = choice;
  const fiadoRefusal =
    (!mayOwe && 'Sem permissão para fiado') ||
    (!customerId && 'Vincule um cliente ao pedido') ||
    (byCreditCents < coveredCents && 'Use o crédito primeiro');
  const method = methods.find(
    ({ id, type }) => id === methodId && !isCovered && !(type === 'store_credit' && fiadoRefusal),
  );
  const isCash = method?.type === 'cash';
  const isShort = isCash && receivedCents > 0 && receivedCents < amountCents;
  const isByCredit = byCreditCents > 0 && amountCents === 0;

  return {
    method,
    /** What the chosen method takes. */
    amountCents,
    setAmountCents,
    /** The most that it can take. */
    restCents,
    byCreditCents,
    /** Her credit leaves nothing to choose a method for. */
    isCovered,
    /** She pays nothing else now, though something may be left. */
    isByCredit,
    /** For the main button, in place of what it does. */
    missing:
      !isByCredit &&
      (!method
        ? 'Escolha a forma de pagamento'
        : isShort && `Faltam ${formatMoney(amountCents - receivedCents)} no recebido`),
    changeCents: isCash ? Math.max(receivedCents - amountCents, 0) : 0,
    /** For a `SwitchRow`. */
    credit: coveredCents > 0 && {
      title: `Usar ${formatMoney(coveredCents)} de crédito`,
      checked: usesCredit,
      onCheckedChange(checked: boolean) {
        setUsesCredit(checked);
        setAmountCents(null);
      },
    },
    /** For `PaymentMethodPicker`. */
    picker: {
      methods,
      value: method?.id,
      onChange: (id: string) => setChoice({ methodId: id, receivedCents: 0, installments: 1 }),
      fiadoRefusal,
    },
    /** For `PaymentMethodFields`. */
    fields: {
      method,
      amountCents,
      receivedCents,
      installments,
      onReceivedChange: (cents: number) => setChoice({ ...choice, receivedCents: cents }),
      onInstallmentsChange: (count: number) => setChoice({ ...choice, installments: count }),
    },
    /** As the server takes them. An empty cash field stands for the exact amount. */
    payments: [
      ...(byCreditCents > 0 ? [paymentOf(creditMethod, byCreditCents, choice)] : []),
      ...(method && amountCents > 0 ? [paymentOf(method, amountCents, choice)] : []),
    ],
  };
}

function paymentOf(
  { id, type }: PaymentMethod,
  amountCents: number,
  { receivedCents, installments }: { receivedCents: number; installments: number },
): PaymentInput {
  return {
    method: type,
    methodId: id,
    amountCents,
    receivedCents: type === 'cash' ? Math.max(receivedCents, amountCents) : null,
    installments: type === 'credit_card' ? installments : 1,
  };
}
