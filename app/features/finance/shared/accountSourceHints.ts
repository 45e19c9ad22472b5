import type { AccountSource } from '@torvi/contracts';

/** Why money goes to an account that nobody has picked for it. */
export const accountSourceHints: Readonly<Record<AccountSource, string>> = {
  entry: 'Conta escolhida no lançamento.',
  method: 'Conta onde cai essa forma de pagamento.',
  default: 'Conta padrão da loja.',
};
