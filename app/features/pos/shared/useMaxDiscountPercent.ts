import { discountLimitPercent } from '@torvi/contracts';
import { useMe } from '#core/session/AuthProvider.tsx';

/** The largest discount that whoever is signed in may give. */
export function useMaxDiscountPercent(): number {
  const { membership, company } = useMe();
  return discountLimitPercent(membership, company.settings.sales);
}
