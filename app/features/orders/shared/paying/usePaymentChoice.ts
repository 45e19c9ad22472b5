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
 * What is paid now, being put together in a sheet: by what the shop owes the customer of an order, as far as that
 * goes, and the rest by one method, with the cash handed over or the instalments.
 */
export function usePaymentChoice(
  totalCents: number,
  { customerId = null, creditCents = 0 }: Partial<Pick<Order, 'customerId' | 'creditCents'>> = {},
) {
  const mayOwe = usePermission('customers.fiado');
  const methods = enabledPaymentMethods(useMe().company.settings.payment.methods);
  const [usesCredit, setUsesCredit] = useState(false);
  const coveredCents = Math.min(creditCents, totalCents);
  const byCreditCents = usesCredit ? coveredCents : 0;
  const amountCents = totalCents - byCreditCents;

  const [choice, setChoice] = useState({ methodId: '', receivedCents: 0, installments: 1 });
  const { methodId, receivedCents, installments } = choice;
  const fiadoRefusal =
    (!mayOwe && 'Sem permissão para fiado') ||
    (!customerId && 'Vincule um cliente ao pedido') ||
    (byCreditCents < coveredCents && 'Use antes o crédito');
  const isByCredit = byCreditCents > 0 && amountCents === 0;
  const method = methods.find(
    ({ id, type }) => id === methodId && !isByCredit && !(type === 'store_credit' && fiadoRefusal),
  );
  const isCash = method?.type === 'cash';
  const isShort = isCash && receivedCents > 0 && receivedCents < amountCents;

  return {
    method,
    amountCents,
    byCreditCents,
    /** Nothing is left to choose a method for. */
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
      onCheckedChange: setUsesCredit,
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
