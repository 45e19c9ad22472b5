import { creditMethod, formatMoney, type PaymentMethod } from '@torvi/contracts';
import type { PaymentAmounts } from './paymentDraft.ts';
import type { PaymentMode } from './paymentMode.ts';

interface SaleSoFar {
  mode: PaymentMode;
  amounts: PaymentAmounts;
  method: PaymentMethod | undefined;
  hasCustomer: boolean;
  /** Some of what was paid already went on the customer's account. */
  hasCreditPayment: boolean;
}

interface MainAction {
  label: string;
  disabled: boolean;
}

/** What the main button says and whether it can be pressed. It names whatever is still missing. */
export function mainActionOf({
  mode,
  amounts,
  method,
  hasCustomer,
  hasCreditPayment,
}: SaleSoFar): MainAction {
  const ready = (label: string) => ({ label, disabled: false });
  const missing = (label: string) => ({ label, disabled: true });

  if (mode === 'condicional') {
    return ready(hasCustomer ? 'Abrir condicional' : 'Escolha a cliente da condicional');
  }
  // Pressing it opens the list of customers.
  const debtorMissing = ready('Escolha a cliente do fiado');
  if (mode === 'pedido') {
    return hasCreditPayment && !hasCustomer ? debtorMissing : ready('Salvar pedido');
  }

  const { totalCents, remainingCents, amountCents, shortCents, changeCents } = amounts;
  if (remainingCents > 0) {
    if (!method) return missing('Escolha a forma de pagamento');
    if (method.type === 'store_credit' && !hasCustomer) return missing(debtorMissing.label);
    if (shortCents > 0) return missing(`Faltam ${formatMoney(shortCents)} no recebido`);
    if (amountCents < remainingCents) {
      // She gives what she has left, and is asked for the rest next.
      if (method === creditMethod) return ready(`Usar ${formatMoney(amountCents)} do crédito`);
      return missing(`Falta ${formatMoney(remainingCents - amountCents)}`);
    }
  }
  if (hasCreditPayment && !hasCustomer) return debtorMissing;
  return ready(
    changeCents > 0
      ? `Concluir venda · troco ${formatMoney(changeCents)}`
      : `Concluir venda · ${formatMoney(totalCents)}`,
  );
}
