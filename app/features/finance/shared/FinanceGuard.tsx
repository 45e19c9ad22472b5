import type { ReactNode } from 'react';
import { Navigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { usePermission } from '#core/session/usePermission.ts';

/** Who may not see the shop's money still has the drawer to look after, or is told there why not. */
export function FinanceGuard({ children }: { children: ReactNode }) {
  return usePermission('finance.view') ? children : <Navigate to={paths.cashRegister} replace />;
}
