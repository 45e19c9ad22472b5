export const financeAccountTypeLabels = {
  cash: 'Dinheiro (caixa)',
  bank: 'Conta bancária',
  digital_wallet: 'Carteira digital',
  credit_card: 'Cartão de crédito',
  other: 'Outra',
} as const;
export type FinanceAccountType = keyof typeof financeAccountTypeLabels;

/** Where the shop keeps money: its drawer, a bank account, a wallet. */
export interface FinanceAccount {
  id: string;
  name: string;
  type: FinanceAccountType;
  typeLabel: string;
  /** Takes what no rule sends elsewhere. */
  isDefault: boolean;
  /** False once it is archived. */
  isActive: boolean;
}
