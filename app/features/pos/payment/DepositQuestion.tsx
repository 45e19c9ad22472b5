import { firstName, formatMoney } from '@torvi/contracts';
import { freshSheet, Sheet } from '@torvi/ui';
import type { PaymentEntry } from '../checkout/buildOrderRequest.ts';
import { CarefulAnswers } from '../feedback/CarefulAnswers.tsx';

interface DepositQuestionProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  entry: PaymentEntry | undefined;
  /** The customer's credit is enough for it. */
  isByCredit: boolean;
  customerName: string | undefined;
  onAnswer: (isPaid: boolean) => void;
}

/**
 * A way to pay was chosen for an order, and only the seller knows whether the money came. No answer has the
 * focus: an Enter too many must not give it. Closed without one, nothing is saved.
 */
export const DepositQuestion = freshSheet(function DepositQuestion({
  open,
  onOpenChange,
  entry,
  isByCredit,
  customerName,
  onAnswer,
}: DepositQuestionProps) {
  return (
    <Sheet
      role="alertdialog"
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      modalLocked
      title={entry && questionOf(entry, isByCredit, customerName)}
      footer={<Answers yes={isByCredit ? 'Sim, usar' : 'Sim, anotar'} onAnswer={onAnswer} />}
    >
      {entry && <p className="text-ink-2">{effectOf(entry, isByCredit)}</p>}
    </Sheet>
  );
});

interface AnswersProps extends Pick<DepositQuestionProps, 'onAnswer'> {
  yes: string;
}

function Answers({ yes, onAnswer }: AnswersProps) {
  return <CarefulAnswers no="Não, salvar sem pagamento" yes={yes} onAnswer={onAnswer} />;
}

function questionOf(
  { method, label, amountCents }: PaymentEntry,
  isByCredit: boolean,
  customerName?: string,
): string {
  const amount = formatMoney(amountCents);
  if (method !== 'store_credit') return `Já recebeu ${amount} em ${label}?`;
  const whose = customerName ? `de ${firstName(customerName)}` : 'da cliente';
  return isByCredit ? `Usar ${amount} do crédito ${whose}?` : `Lançar ${amount} na conta ${whose}?`;
}

function effectOf({ method }: PaymentEntry, isByCredit: boolean): string {
  if (method === 'cash') return 'O valor entra no caixa e sai do que falta pagar.';
  if (method !== 'store_credit') return 'O valor sai do que falta pagar.';
  return isByCredit
    ? 'O valor sai do crédito dela e do que falta pagar.'
    : 'O valor fica na conta dela e sai do que falta pagar.';
}
