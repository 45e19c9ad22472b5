import { usePermission } from '#core/session/usePermission.ts';

/** Tells whether the member may read the list of suppliers, and can thus select one for an entry. */
export const useSupplierAccess = () =>
  usePermission(['purchases.manage', 'products.manage'], 'any');
