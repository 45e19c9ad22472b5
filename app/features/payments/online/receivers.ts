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

/**
 * Returns the accounts that can be selected for a payment method. The selected account is included even if it is no
 * longer connected.
 */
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

/** Tells whether online payment is switched on without any payment method to offer. */
export const isEnabledWithoutReceiver = (online: OnlinePaymentSettings) =>
  online.enabled && onlineMethods.every((method) => online[onlineMethodSlots[method]] === null);

/** Returns why some payment methods aren't offered although an account was selected for them. */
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
