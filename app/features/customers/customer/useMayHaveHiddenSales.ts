import type { Customer } from '@torvi/contracts';
import { usePermission } from '#core/session/usePermission.ts';

/**
 * Tells whether the list of purchases may be incomplete: members without permission to see all sales see only the sales
 * that they created.
 */
export function useMayHaveHiddenSales({ ordersCount }: Customer): boolean {
  const seesAll = usePermission('sales.view_all');
  return !seesAll && ordersCount > 0;
}
