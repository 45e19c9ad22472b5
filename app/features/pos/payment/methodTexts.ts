import {
  creditMethod,
  formatMoney,
  type PaymentMethod,
  paymentMethodLabels,
} from '@torvi/contracts';

interface MethodTexts {
  label: string;
  description?: string | undefined;
}

/** Tiles are small: methods that kept their standard name go by a shorter one. */
export function methodTexts(
  { id, type, label, maxInstallments }: PaymentMethod,
  /** Of the customer's account: above 0, the shop owes her. */
  balanceCents = 0,
  dueCents = 0,
): MethodTexts {
  const isStandard = label === paymentMethodLabels[type];
  const installments = maxInstallments > 1 && `até ${maxInstallments}x`;
  switch (type) {
    case 'debit_card':
      if (isStandard) return { label: 'Débito', description: 'Cartão' };
      break;
    case 'credit_card':
      if (isStandard) {
        return {
          label: 'Crédito',
          description: installments ? `Cartão · ${installments}` : 'Cartão',
        };
      }
      if (installments) return { label, description: `Até ${maxInstallments}x` };
      break;
    case 'store_credit':
      if (balanceCents <= 0) return { label, description: 'Na conta da cliente' };
      // It goes before she owes anything, so that is what she chooses.
      return {
        label: creditMethod.label,
        description:
          balanceCents < dueCents && id !== creditMethod.id
            ? `${formatMoney(balanceCents)}, o resto no fiado`
            : `${formatMoney(balanceCents)} disponíveis`,
      };
    case 'pix':
      return { label, description: 'QR Code na tela' };
    case 'cash':
      return { label, description: 'Com troco' };
  }
  return isStandard ? { label } : { label, description: paymentMethodLabels[type] };
}

/** What adding a payment by this method does. What her credit doesn't cover, she owes. */
export function addingText(
  { type, label }: PaymentMethod,
  amountCents: number,
  balanceCents = 0,
): string {
  if (type !== 'store_credit' || balanceCents <= 0) {
    return `Adicionar ${formatMoney(amountCents)} em ${label}`;
  }
  const owedCents = amountCents - balanceCents;
  return owedCents > 0
    ? `Usar ${formatMoney(balanceCents)} do crédito e deixar ${formatMoney(owedCents)} no fiado`
    : `Usar ${formatMoney(amountCents)} do crédito`;
}
