import type { PermissionKey } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { usePermission } from '#core/session/usePermission.ts';
import { NoAccess } from './NoAccess.tsx';

interface StockPageGuardProps {
  title: string;
  /** Permissions of which the user needs at least one. */
  perm: PermissionKey | readonly PermissionKey[];
  children: ReactNode;
}

export function StockPageGuard({ title, perm, children }: StockPageGuardProps) {
  if (usePermission(perm, 'any')) return children;
  return (
    <NoAccess
      title={title}
      notice="Você não tem acesso a esta tela"
      advice="Peça a quem administra a loja para liberar a permissão em Equipe."
    />
  );
}
