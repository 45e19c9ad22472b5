import { firstName, formatMoney } from '@torvi/contracts';
import type { PaymentEntry } from '../cart/sale.ts';
import { MoneyQuestion } from '../feedback/MoneyQuestion.tsx';

interface DepositQuestionProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  entry: PaymentEntry | undefined;
  /** The customer's credit is enough for it. */
  isByCredit: boolean;
  customerName: string | undefined;
  onAnswer: (isPaid: boolean) => void;
}

/** A way to pay was chosen for an order, and only the seller knows whether the money came. */
export function DepositQuestion({
  entry,
  isByCredit,
  customerName,
  ...question
}: DepositQuestionProps) {
  return (
    <MoneyQuestion
      {...question}
      title={entry && questionOf(entry, isByCredit, customerName)}
      description={entry && effectOf(entry, isByCredit)}
      no="Não, salvar sem pagamento"
      yes={isByCredit ? 'Sim, usar' : 'Sim, anotar'}
    />
  );
}

function questionOf(
  { method, label, amountCents }: PaymentEntry,
  isByCredit: boolean,
  customerName?: string,
): string {
  const amount = formatMoney(amountCents);
  if (method !== 'store_credit') return `Já recebeu ${amount} em ${label}?`;
  const whose = customerName ? ` de ${firstName(customerName)}` : '';
  return isByCredit ? `Usar ${amount} do crédito${whose}?` : `Lançar ${amount} na conta${whose}?`;
}

function effectOf({ method }: PaymentEntry, isByCredit: boolean): string {
  if (method === 'cash') return 'O valor entra no caixa e sai do que falta pagar.';
  if (method !== 'store_credit') return 'O valor sai do que falta pagar.';
  return isByCredit
    ? 'O valor sai do crédito e do que falta pagar.'
    : 'O valor fica na conta e sai do que falta pagar.';
}
