import type { Customer } from '@torvi/contracts';
import { usePermission } from '#core/session/usePermission.ts';

/** Whether her purchases may be more than the list shows: who may not see all sales sees their own. */
export function useMayHaveHiddenSales({ ordersCount }: Customer): boolean {
  const seesAll = usePermission('sales.view_all');
  return !seesAll && ordersCount > 0;
}
