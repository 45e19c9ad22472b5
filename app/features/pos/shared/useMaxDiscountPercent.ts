import { discountLimitPercent } from '@torvi/contracts';
import { useMe } from '#core/session/AuthProvider.tsx';

export function useMaxDiscountPercent(): number {
  const { membership, company } = useMe();
  return discountLimitPercent(membership, company.settings.sales);
}
