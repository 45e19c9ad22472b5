import type { ReactNode } from 'react';
import { Navigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { usePermission } from '#core/session/usePermission.ts';

/**
 * Redirects members without permission to see the store's finances to the cash register, which has its own permission.
 */
export function FinanceGuard({ children }: { children: ReactNode }) {
  return usePermission('finance.view') ? children : <Navigate to={paths.cashRegister} replace />;
}
