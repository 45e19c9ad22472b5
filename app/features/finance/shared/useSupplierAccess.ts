import { usePermission } from '#core/session/usePermission.ts';

/** Whether entries can be tied to a supplier: others may not read the list. */
export const useSupplierAccess = () =>
  usePermission(['purchases.manage', 'products.manage'], 'any');
