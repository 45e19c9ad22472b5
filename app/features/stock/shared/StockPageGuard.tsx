import type { PermissionKey } from '@torvi/contracts';
import { EmptyState } from '@torvi/ui';
import type { ReactNode } from 'react';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import LockKey from '~icons/ph/lock-key-fill';

interface StockPageGuardProps {
  title: string;
  /** Any one of them is enough. */
  perm: PermissionKey | readonly PermissionKey[];
  children: ReactNode;
}

/** Frames every page of the stock area: who has no right to it reads whom to ask. */
export function StockPageGuard({ title, perm, children }: StockPageGuardProps) {
  if (usePermission(perm, 'any')) return children;
  return (
    <PageScaffold title={title} width="md">
      <EmptyState
        icon={<LockKey />}
        title="Você não tem acesso a esta tela"
        description="Peça a quem administra a loja para liberar a permissão em Equipe."
      />
    </PageScaffold>
  );
}
