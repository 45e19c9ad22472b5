import { type FinanceAccount, paymentProviderLabels } from '@torvi/contracts';

/** Returns the names of the payment methods and providers whose money goes to an account. */
export const routedMethodLabels = ({
  routedMethods,
  routedProviders,
}: FinanceAccount): string[] => [
  ...routedMethods.map(({ label }) => label),
  ...routedProviders.map((provider) => `${paymentProviderLabels[provider]} (site)`),
];
