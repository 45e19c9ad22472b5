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
 * Manages the state of a payment form: amount, payment method, received cash or instalments. If the customer of an
 * order has credit, it can pay a part or everything.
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

  // Null: the user hasn't typed an amount, so the form uses everything that is still due, even if that changes.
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
    /** Amount to pay with the chosen method. The part that is paid with the customer's credit isn't included. */
    amountCents,
    setAmountCents,
    /** Amounts that the user has typed. Null: none, so the form follows what is due. */
    typed: typedCents === null && receivedCents === 0 ? null : [typedCents, receivedCents],
    /** Amount due, minus the part that is paid with the customer's credit. */
    restCents,
    byCreditCents,
    /** True: the credit pays everything, so no payment method is needed. */
    isCovered,
    /** True: the customer pays only with credit now, though an amount may stay due. */
    isByCredit,
    /** Text for the submit button while the form is incomplete. False: the form is complete. */
    missing:
      !isByCredit &&
      (!method
        ? 'Escolha a forma de pagamento'
        : isShort && `Faltam ${formatMoney(amountCents - receivedCents)} no recebido`),
    changeCents: isCash ? Math.max(receivedCents - amountCents, 0) : 0,
    /** Props of the `SwitchRow` for using the customer's credit. False: there is no credit to use. */
    credit: coveredCents > 0 && {
      title: `Usar ${formatMoney(coveredCents)} de crédito`,
      checked: usesCredit,
      onCheckedChange(checked: boolean) {
        setUsesCredit(checked);
        setAmountCents(null);
      },
    },
    /** Props of `PaymentMethodPicker`. */
    picker: {
      methods,
      value: method?.id,
      onChange: (id: string) => setChoice({ methodId: id, receivedCents: 0, installments: 1 }),
      fiadoRefusal,
    },
    /** Props of `PaymentMethodFields`. */
    fields: {
      method,
      amountCents,
      receivedCents,
      installments,
      onReceivedChange: (cents: number) => setChoice({ ...choice, receivedCents: cents }),
      onInstallmentsChange: (count: number) => setChoice({ ...choice, installments: count }),
    },
    /** Payments for the request to the server: the used credit, if any, and the amount paid with the chosen method. */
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
