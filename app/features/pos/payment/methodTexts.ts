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

/** Returns the texts for the tile of a payment method. Standard names are shortened, because tiles are small. */
export function methodTexts(
  { id, type, label, maxInstallments }: PaymentMethod,
  /** Credit that the customer has in the store, in cents. */
  creditCents = 0,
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
      return {
        label,
        description: id === creditMethod.id ? formatMoney(creditCents) : 'Na conta da cliente',
      };
    case 'pix':
      return { label, description: 'QR Code na tela' };
    case 'cash':
      return { label, description: 'Com troco' };
  }
  return isStandard ? { label } : { label, description: paymentMethodLabels[type] };
}
