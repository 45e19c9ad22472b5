import { discountLimitPercent } from '@torvi/contracts';
import { useMe } from '#core/session/AuthProvider.tsx';

/** Returns the highest discount that the signed-in user may give, in percent. */
export function useMaxDiscountPercent(): number {
  const { membership, company } = useMe();
  return discountLimitPercent(membership, company.settings.sales);
}
