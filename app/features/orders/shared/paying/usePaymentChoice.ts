import { formatMoney, type PaymentInput, type PaymentMethod } from '@torvi/contracts';
import { useState } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { enabledPaymentMethods, withCredit } from '../orderFacts.ts';

/** One payment being put together in a sheet: its method, the cash handed over, the instalments. */
export function usePaymentChoice(amountCents: number, creditCents = 0) {
  const mayOwe = usePermission('customers.fiado');
  const enabled = enabledPaymentMethods(useMe().company.settings.payment.methods);
  const methods = withCredit(enabled, { mayOwe, creditCents });
  const [choice, setChoice] = useState({ methodId: '', receivedCents: 0, installments: 1 });
  const { methodId, receivedCents, installments } = choice;
  const method = methods.find(({ id }) => id === methodId);
  const isCash = method?.type === 'cash';
  const isShort = isCash && receivedCents > 0 && receivedCents < amountCents;

  return {
    methods,
    method,
    isShort,
    /** For the main button, in place of what it does. */
    missing: !method
      ? 'Escolha a forma de pagamento'
      : isShort && `Faltam ${formatMoney(amountCents - receivedCents)} no recebido`,
    changeCents: isCash ? Math.max(receivedCents - amountCents, 0) : 0,
    /** For `PaymentMethodPicker`. */
    picker: {
      methods,
      value: methodId,
      onChange: (id: string) => setChoice({ methodId: id, receivedCents: 0, installments: 1 }),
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
    /** As the server takes it. An empty cash field stands for the exact amount. */
    payment: method && paymentOf(method, amountCents, choice),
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
