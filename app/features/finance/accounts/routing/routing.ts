import {
  type AccountOverview,
  type FinanceAccount,
  type PaymentMethod,
  type PaymentProvider,
  type PaymentSettings,
  paymentProviderLabels,
  paymentProviders,
  type UnassignedMoney,
} from '@torvi/contracts';
import type { AccountRouting } from '../../api/accounts.ts';

/** Source of money that can be assigned to an account: a payment method of the store, or an online payment provider. */
export interface RoutableMethod {
  /**
   * Id of the payment method, or name of the provider. The key is unique, because no payment method has an id like
   * "asaas".
   */
  key: string;
  label: string;
  isCash: boolean;
  provider: PaymentProvider | null;
  /** Account that receives the money. Null: none is assigned. */
  accountId: string | null;
}

/** Part of the payment settings that assigns money to accounts. */
interface RoutedSettings extends Pick<PaymentSettings, 'methods'> {
  online: Pick<
    PaymentSettings['online'],
    'pixProvider' | 'cardProvider' | 'boletoProvider' | 'providerAccounts'
  >;
}

/**
 * Returns all payment methods and providers that can be assigned to an account. Store credit is left out, because the
 * store receives no money until the customer pays her debt. Deleted methods are included if money that was paid with
 * them has no account yet.
 */
export function routableMethodsOf(
  { methods, online }: RoutedSettings,
  unassigned: UnassignedMoney['byMethod'],
): RoutableMethod[] {
  const { pixProvider, cardProvider, boletoProvider, providerAccounts } = online;
  const waiting = unassigned.map(({ key }) => key);
  const used = [pixProvider, cardProvider, boletoProvider, ...waiting];
  const known: string[] = ['', ...methods.map(({ id }) => id), ...paymentProviders];
  return [
    ...methods.filter(({ type }) => type !== 'store_credit').map(wayOfMethod),
    ...paymentProviders
      // A provider that the store no longer uses stays in the list while it has an account, so that the user can remove
      // this assignment.
      .filter((provider) => used.includes(provider) || providerAccounts[provider])
      .map((provider) => ({
        key: provider,
        label: paymentProviderLabels[provider],
        isCash: false,
        provider,
        accountId: providerAccounts[provider],
      })),
    ...unassigned
      .filter(({ key }) => !known.includes(key))
      .map(({ key, label }) => ({ key, label, isCash: false, provider: null, accountId: null })),
  ];
}

/**
 * Returns all methods and providers that can be assigned to an account. If their account was deleted, they count as
 * unassigned.
 */
export function currentRoutableMethods(
  settings: RoutedSettings,
  list: AccountOverview | undefined,
): RoutableMethod[] {
  const isGone = (id: string | null) => list?.accounts.every((each) => each.id !== id) ?? false;
  return routableMethodsOf(settings, list?.unassigned.byMethod ?? []).map((way) =>
    // Another device may have deleted the account after the settings were loaded.
    isGone(way.accountId) ? { ...way, accountId: null } : way,
  );
}

const wayOfMethod = ({ id, type, label, accountId }: PaymentMethod): RoutableMethod => ({
  key: id,
  label,
  isCash: type === 'cash',
  provider: null,
  accountId,
});

/** Builds the request that assigns exactly these methods and providers to an account. */
export const routingRequest = (id: string, ways: readonly RoutableMethod[]): AccountRouting => ({
  id,
  methodIds: ways.filter(({ provider }) => !provider).map(({ key }) => key),
  providers: ways.flatMap(({ provider }) => provider ?? []),
});

/** Ids of the chosen accounts, by the key of the payment method. Empty: no account. */
export type RoutingChoices = Readonly<Record<string, string>>;

/** Returns one request for each account that gains or loses a payment method. */
export function planRouting(
  ways: readonly RoutableMethod[],
  choices: RoutingChoices,
): AccountRouting[] {
  const chosenFor = ({ key }: RoutableMethod) => choices[key] ?? '';
  const touched = ways
    .filter((way) => chosenFor(way) !== (way.accountId ?? ''))
    .flatMap((way) => [way.accountId ?? '', chosenFor(way)]);
  return [...new Set(touched)]
    .filter((id) => id !== '')
    .map((id) =>
      routingRequest(
        id,
        ways.filter((way) => chosenFor(way) === id),
      ),
    );
}

/** Returns the hint below a payment method: where its money goes now, or that it moves to this account. */
export function routingHint(
  { accountId, isCash, provider }: RoutableMethod,
  isTicked: boolean,
  account: Pick<FinanceAccount, 'id'>,
  accounts: readonly Pick<FinanceAccount, 'id' | 'name'>[],
): string {
  const other = accounts.find(({ id }) => id === accountId && id !== account.id);
  if (other && isTicked && !provider) return `Sai de ${other.name} e passa para esta conta`;
  if (other) return `Hoje cai em ${other.name}`;
  if (provider) return 'Pix, cartão e boleto pagos no catálogo';
  if (accountId === account.id) return 'Cai nesta conta';
  return isCash ? 'Sem conta: vai para a conta padrão' : 'Sem conta (não atribuído)';
}
