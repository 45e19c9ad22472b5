import type { FinanceAccountType } from '@torvi/contracts';

export const accountTypeDescriptions: Readonly<Record<FinanceAccountType, string>> = {
  cash: 'Gaveta e cofre da loja',
  bank: 'Conta corrente ou poupança',
  digital_wallet: 'Mercado Pago, PicPay, PagBank',
  credit_card: 'Cartão de crédito da empresa',
  other: 'Qualquer outro lugar',
};
