import { creditMethod, formatMoney, type PaymentMethod } from '@torvi/contracts';
import type { PaymentAmounts } from './paymentDraft.ts';
import type { PaymentMode } from './paymentMode.ts';

interface SaleSoFar {
  mode: PaymentMode;
  amounts: PaymentAmounts;
  method: PaymentMethod | undefined;
  /** Whether the customer may not pay with this method. */
  isMethodRefused: boolean;
  hasCustomer: boolean;
  /** Whether one of the payments so far was charged to the customer account. */
  hasCreditPayment: boolean;
}

interface MainAction {
  label: string;
  disabled: boolean;
}

/** Returns the label of the main button and whether it is disabled. If something is missing, the label says what. */
export function mainActionOf({
  mode,
  amounts,
  method,
  isMethodRefused,
  hasCustomer,
  hasCreditPayment,
}: SaleSoFar): MainAction {
  const ready = (label: string) => ({ label, disabled: false });
  const missing = (label: string) => ({ label, disabled: true });

  if (mode === 'condicional') {
    return ready(hasCustomer ? 'Abrir condicional' : 'Escolha a cliente da condicional');
  }
  // Not disabled, because pressing the button opens the customer list.
  const debtorMissing = ready('Escolha a cliente do fiado');
  if (mode === 'pedido') {
    return hasCreditPayment && !hasCustomer ? debtorMissing : ready('Salvar pedido');
  }

  const { totalCents, remainingCents, amountCents, shortCents, changeCents } = amounts;
  if (remainingCents > 0) {
    if (!method) return missing('Escolha a forma de pagamento');
    if (isMethodRefused) return missing('Escolha outra forma de pagamento');
    if (method.type === 'store_credit' && !hasCustomer) return missing(debtorMissing.label);
    if (shortCents > 0) return missing(`Faltam ${formatMoney(shortCents)} no recebido`);
    if (amountCents < remainingCents) {
      // Pressing the button adds the credit as a partial payment. The customer then pays the rest with another method.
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
