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

/** A way for money to arrive: a payment method of the counter, or a provider of the online store. */
export interface RoutableMethod {
  /** Methods and providers have no name in common. */
  key: string;
  label: string;
  isCash: boolean;
  provider: PaymentProvider | null;
  /** Where its money lands. Null: nobody has said so. */
  accountId: string | null;
}

/** What the payment settings say of where money lands. */
interface RoutedSettings extends Pick<PaymentSettings, 'methods'> {
  online: Pick<
    PaymentSettings['online'],
    'pixProvider' | 'cardProvider' | 'boletoProvider' | 'providerAccounts'
  >;
}

/**
 * What can be sent to an account. Credit is no money: it arrives when the customer pays. What came in ways that the
 * shop has given up since may still wait for one.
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
      // One that is no longer used may still hold an account, and can be taken off it.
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

/** The ways in which money comes, with the accounts that there are. */
export function routableMethodsWithAccounts(
  settings: RoutedSettings,
  list: AccountOverview | undefined,
): RoutableMethod[] {
  const isGone = (id: string | null) => list?.accounts.every((each) => each.id !== id) ?? false;
  return routableMethodsOf(settings, list?.unassigned.byMethod ?? []).map((way) =>
    // Another device may have deleted it since the settings were read.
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

/** What lands in an account when these ways lead there. */
export const routingOf = (id: string, ways: readonly RoutableMethod[]): AccountRouting => ({
  id,
  methodIds: ways.filter(({ provider }) => !provider).map(({ key }) => key),
  providers: ways.flatMap(({ provider }) => provider ?? []),
});

/** The account of each way, by its key. An empty one is none. */
export type RoutingChoices = Readonly<Record<string, string>>;

/** Which accounts have to be written for the choices: each that loses a way before the one that gains it. */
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
      routingOf(
        id,
        ways.filter((way) => chosenFor(way) === id),
      ),
    );
}

/** What ticking a way means for the other accounts. */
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
