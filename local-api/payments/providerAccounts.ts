import {
  credentialPrefixes,
  type GatewayEnvironment,
  type PaymentProvider,
  paymentProviderLabels,
} from '@torvi/contracts';
import type { Services } from '../server/control.ts';

export interface ProviderAccount {
  accountId: string;
  accountName: string;
  accountEmail: string;
}

type Checked = { ok: true; account: ProviderAccount } | { ok: false; message: string };

/**
 * Simulates how a provider checks a credential. Every credential with the right prefix is accepted, and the eight
 * characters after the prefix become the account's id.
 */
export function checkCredential(
  credential: string,
  { provider, environment }: { provider: PaymentProvider; environment: GatewayEnvironment },
  { payments }: Services,
): Checked {
  const name = paymentProviderLabels[provider];
  if (!payments)
    return { ok: false, message: `O ${name} não respondeu. Tente de novo em instantes.` };
  const prefixes = credentialPrefixes[provider];
  const other = environment === 'production' ? 'sandbox' : 'production';
  if (credential.startsWith(prefixes[other])) {
    const message =
      other === 'sandbox'
        ? 'Esta credencial é de teste. Use a de produção ou escolha Teste.'
        : 'Esta credencial é de produção. Use a de teste ou escolha Produção.';
    return { ok: false, message };
  }
  const accountId = credential.slice(prefixes[environment].length).slice(0, 8);
  if (!credential.startsWith(prefixes[environment]) || accountId.length < 8) {
    return {
      ok: false,
      message: `O ${name} não reconhece esta credencial. Copie de novo e cole aqui.`,
    };
  }
  const accountEmail = `conta.${accountId.toLowerCase()}@loja.example`;
  return { ok: true, account: { accountId, accountName: `Conta ${accountId}`, accountEmail } };
}
