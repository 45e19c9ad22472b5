import {
  type OnlinePaymentMethod,
  type OnlinePaymentSettings,
  onlineMethodLabels,
  onlineMethodSlots,
  onlineMethods,
  type PaymentGateway,
  type PaymentProvider,
  paymentProviderLabels,
} from '@torvi/contracts';
import { accountName } from './accountTexts.ts';

interface Receiver {
  provider: PaymentProvider;
  label: string;
  disabled: boolean;
}

/** Who can receive a method: the connected accounts, and whoever the settings name for it. */
export function receiversOf(
  method: OnlinePaymentMethod,
  accounts: readonly PaymentGateway[],
  chosen: PaymentProvider | null,
): Receiver[] {
  const receivers = accounts.map((account): Receiver => {
    const isReceived = account.methods.includes(method);
    const state = isReceived ? (account.isActive ? '' : ' (pausado)') : ' (forma desligada)';
    return {
      provider: account.provider,
      label: accountName(account) + state,
      disabled: !isReceived,
    };
  });
  if (!chosen || accounts.some(({ provider }) => provider === chosen)) return receivers;
  const label = `${paymentProviderLabels[chosen]} (não conectado)`;
  return [...receivers, { provider: chosen, label, disabled: true }];
}

/** Nobody could pay: the site offers it, but no account receives anything. */
export const lacksReceiver = (online: OnlinePaymentSettings) =>
  online.enabled && onlineMethods.every((method) => online[onlineMethodSlots[method]] === null);

/** Why a method that has somebody to receive it is not offered all the same. */
export function receiverWarnings(
  online: OnlinePaymentSettings,
  accounts: readonly PaymentGateway[],
): string[] {
  return onlineMethods.flatMap((method) => {
    const chosen = online[onlineMethodSlots[method]];
    const reason = chosen && reasonAgainst(method, accounts, chosen);
    return reason ? [`${onlineMethodLabels[method]}: ${reason}`] : [];
  });
}

function reasonAgainst(
  method: OnlinePaymentMethod,
  accounts: readonly PaymentGateway[],
  chosen: PaymentProvider,
): string | undefined {
  const account = accounts.find(({ provider }) => provider === chosen);
  if (!account) return 'a conta escolhida não está conectada.';
  const name = accountName(account);
  if (!account.isActive) return `${name} está pausado, então a forma não aparece no site.`;
  if (!account.methods.includes(method)) return `a forma está desligada na conta ${name}.`;
  return undefined;
}
