import { type PermissionKey, permissionLabel } from '@torvi/contracts';
import { EmptyState } from '@torvi/ui';
import LockKey from '~icons/ph/lock-key-fill';

interface MissingPermissionProps {
  /** The right that is missing. */
  permission: PermissionKey;
  /** What it is needed for, where its name doesn't say so: "para gerenciar categorias". */
  purpose?: string | undefined;
}

/** Instead of a screen that the member has no right to. */
export function MissingPermission({ permission, purpose }: MissingPermissionProps) {
  const wanted = [`“${permissionLabel(permission)}”`, purpose].filter(Boolean).join(' ');
  return (
    <EmptyState
      icon={<LockKey />}
      title="Acesso restrito"
      description={`Peça ao responsável pela loja a permissão ${wanted}.`}
    />
  );
}
