import { firstName, formatMoney } from '@torvi/contracts';
import { Button, remountOnOpen, Sheet } from '@torvi/ui';
import type { PaymentEntry } from '../cart/sale.ts';
import { useIgnoreEarlyClicks } from '../shared/useIgnoreEarlyClicks.ts';
import { isByCredit } from './paymentDraft.ts';

interface DepositQuestionProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  entry: PaymentEntry | undefined;
  customerName: string | undefined;
  onAnswer: (isPaid: boolean) => void;
}

/**
 * Asks whether the payment entered for an order has already been received. No button has the initial focus, so that
 * pressing Enter too often doesn't answer by accident. Closing the sheet changes nothing.
 */
export const DepositQuestion = remountOnOpen(
  ({ entry, customerName, onAnswer, ...sheet }: DepositQuestionProps) => (
    <Sheet
      {...sheet}
      role="alertdialog"
      size="sm"
      modalLocked
      title={entry && questionOf(entry, customerName)}
      footer={
        <Answers
          yes={entry && isByCredit(entry) ? 'Sim, usar' : 'Sim, anotar'}
          onAnswer={onAnswer}
        />
      }
    >
      <p className="text-ink-2">{entry && effectOf(entry)}</p>
    </Sheet>
  ),
);

function Answers({ yes, onAnswer }: { yes: string; onAnswer: (isPaid: boolean) => void }) {
  const ignoreDoubleTap = useIgnoreEarlyClicks();
  const answer = (isPaid: boolean) => ({
    onClickCapture: ignoreDoubleTap,
    onClick: () => onAnswer(isPaid),
  });
  return (
    <>
      <Button variant="outline" size="lg" block {...answer(false)}>
        Não, salvar sem pagamento
      </Button>
      <Button size="lg" block {...answer(true)}>
        {yes}
      </Button>
    </>
  );
}

function questionOf(entry: PaymentEntry, customerName?: string): string {
  const { method, label, amountCents } = entry;
  const amount = formatMoney(amountCents);
  if (method !== 'store_credit') return `Já recebeu ${amount} em ${label}?`;
  const whose = customerName ? ` de ${firstName(customerName)}` : '';
  return isByCredit(entry)
    ? `Usar ${amount} do crédito${whose}?`
    : `Lançar ${amount} na conta${whose}?`;
}

function effectOf(entry: PaymentEntry): string {
  const { method } = entry;
  if (method === 'cash') return 'O valor entra no caixa e é descontado do que falta pagar.';
  if (method !== 'store_credit') return 'O valor é descontado do que falta pagar.';
  return isByCredit(entry)
    ? 'O valor sai do crédito e é descontado do que falta pagar.'
    : 'O valor fica na conta e é descontado do que falta pagar.';
}
