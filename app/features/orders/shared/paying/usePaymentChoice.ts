import {
  creditMethod,
  formatMoney,
  type Order,
  type PaymentInput,
  type PaymentMethod,
} from '@torvi/contracts';
import { useState } from 'react';
import { isChangedMeanwhile } from '#core/api/seenValues.ts';
import { useSeenValues } from '#core/api/useSeenValues.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { enabledPaymentMethods } from '../orderFacts.ts';

const nothingChosen = { methodId: '', receivedCents: 0, installments: 1 };

export type PaymentChoice = ReturnType<typeof usePaymentChoice>;

/** Order to pay, or customer whose debt is paid. Customers lack the optional fields. */
type Payable = Pick<Order, 'id'> & Partial<Pick<Order, 'customerId' | 'creditCents'>>;

/**
 * Manages the state of a payment form: amount, payment method, received cash or instalments. If the customer of an
 * order has credit, it can pay a part or everything. `dueOf` returns what is due for the record.
 *
 * The customer pays what she was told. So the amount follows the record only until a payment method or her credit is
 * chosen. If the server refuses the payment after a colleague has changed the record, the form is cleared, so that she
 * is told the new amount. Only an amount that was typed without using credit stays, with its payment method.
 */
export function usePaymentChoice<Shown extends Payable>(
  record: Shown,
  dueOf: (record: Shown) => number,
) {
  const mayOwe = usePermission('customers.fiado');
  const methods = enabledPaymentMethods(useMe().company.settings.payment.methods);
  const [usesCredit, setUsesCredit] = useState(false);
  // Null: the user hasn't typed an amount, so the form uses everything that is due.
  const [typedCents, setAmountCents] = useState<number | null>(null);
  const [choice, setChoice] = useState(nothingChosen);
  const { methodId, receivedCents, installments } = choice;
  // Undefined: no payment has failed since the form was last cleared.
  const [failure, setFailure] = useState<Error>();
  // Record that the server has refused as outdated. It stays on the screen until the current one is loaded.
  const [refusedRecord, setRefusedRecord] = useState<Shown>();

  // Which payment method it is and the received cash aren't part of the input: the customer still pays the amount that
  // she was told. Choosing a method is an input only while no amount is typed, because the customer then pays all that is due.
  const hasMethod = methodId !== '';
  const isLoading = record === refusedRecord && typedCents === null;
  const hasChosen = !isLoading && (hasMethod || usesCredit || typedCents !== null);
  const recordAtInput = useSeenValues(
    record,
    hasChosen ? [typedCents, usesCredit, typedCents === null && hasMethod] : null,
  );

  const dueCents = dueOf(recordAtInput);
  // While the credit isn't used, the form offers what it can pay now.
  const recordOfCredit = usesCredit ? recordAtInput : record;
  const usableCreditCents = Math.min(recordOfCredit.creditCents ?? 0, dueOf(recordOfCredit));
  const usedCreditCents = usesCredit ? usableCreditCents : 0;
  const creditPaysAll = usedCreditCents > 0 && usedCreditCents === dueCents;
  const amountCents = creditPaysAll ? 0 : (typedCents ?? dueCents - usedCreditCents);

  // A payment that failed for another reason, such as a closed cash drawer, can be sent again as it is. Checked at each
  // render, because a colleague's change may be loaded only after the refusal.
  const isOutdated = dueOf(record) !== dueCents || record.creditCents !== recordAtInput.creditCents;
  if (failure && (isChangedMeanwhile(failure) || isOutdated)) {
    setFailure(undefined);
    if (usesCredit || typedCents === null) {
      if (isChangedMeanwhile(failure)) setRefusedRecord(recordAtInput);
      setUsesCredit(false);
      setAmountCents(null);
      setChoice(nothingChosen);
    }
  }

  const fiadoRefusal =
    (!mayOwe && 'Sem permissão para fiado') ||
    (!record.customerId && 'Vincule um cliente ao pedido') ||
    (usedCreditCents < usableCreditCents && 'Use o crédito primeiro');
  const method = methods.find(
    ({ id, type }) =>
      id === methodId && !creditPaysAll && !(type === 'store_credit' && fiadoRefusal),
  );
  const isCash = method?.type === 'cash';
  const isShort = isCash && receivedCents > 0 && receivedCents < amountCents;
  const paysOnlyByCredit = usedCreditCents > 0 && amountCents === 0;

  return {
    method,
    /** Amount to pay with the chosen method. The part that is paid with the customer's credit isn't included. */
    amountCents,
    /** Whether the user has typed the amount. */
    isTyped: typedCents !== null,
    setAmountCents,
    /** Record that the amount is based on. Name it in `seen` when the payment is sent. */
    recordAtInput,
    /**
     * Amount due now, minus the part that is paid with the customer's credit. Differs from `amountCents` if the user has
     * typed another amount, or if a colleague has changed the record. 0 if the credit exceeds what is due now.
     */
    restCents: Math.max(dueOf(record) - usedCreditCents, 0),
    usedCreditCents,
    /** True: the credit pays everything, so no payment method is needed. */
    creditPaysAll,
    /** True: the customer pays only with credit now, though an amount may stay due. */
    paysOnlyByCredit,
    /** Text for the submit button while the form is incomplete. False: the form is complete. */
    missing:
      (!paysOnlyByCredit &&
        (!method
          ? 'Escolha a forma de pagamento'
          : isShort && `Faltam ${formatMoney(amountCents - receivedCents)} no recebido`)) ||
      (isLoading && 'Atualizando o valor…'),
    changeCents: isCash ? Math.max(receivedCents - amountCents, 0) : 0,
    /** Props of the `SwitchRow` for using the customer's credit. False: there is no credit to use. */
    credit: usableCreditCents > 0 && {
      title: `Usar ${formatMoney(usableCreditCents)} de crédito`,
      checked: usesCredit,
      onCheckedChange(checked: boolean) {
        setUsesCredit(checked);
        setAmountCents(null);
      },
    },
    /** Must be called if sending the payment fails. Clears the form if a colleague has changed the record. */
    noteFailure: (reason: Error) => setFailure(reason),
    /** Props of `PaymentMethodPicker`. */
    picker: {
      methods,
      value: method?.id,
      onChange(id: string) {
        // She is told the amount again, so an earlier refusal no longer matters.
        setFailure(undefined);
        setChoice({ ...nothingChosen, methodId: id });
      },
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
      ...(usedCreditCents > 0 ? [paymentOf(creditMethod, usedCreditCents, choice)] : []),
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
