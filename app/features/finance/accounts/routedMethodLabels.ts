import { type FinanceAccount, paymentProviderLabels } from '@torvi/contracts';

/** The ways of paying whose money lands in an account. */
export const routedMethodLabels = ({
  routedMethods,
  routedProviders,
}: FinanceAccount): string[] => [
  ...routedMethods.map(({ label }) => label),
  ...routedProviders.map((provider) => `${paymentProviderLabels[provider]} (site)`),
];
