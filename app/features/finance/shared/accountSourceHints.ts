import type { AccountSource } from '@torvi/contracts';

export const accountSourceHints: Readonly<Record<AccountSource, string>> = {
  entry: 'Conta escolhida no lançamento.',
  method: 'Conta onde cai essa forma de pagamento.',
  default: 'Conta padrão da loja.',
};
