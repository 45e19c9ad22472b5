import { EmptyState } from '@torvi/ui';
import LockKey from '~icons/ph/lock-key-fill';

/** Instead of a screen for those who manage products. `purpose` says what the right is needed for. */
export function RestrictedAccess({ purpose = '' }: { purpose?: string | undefined }) {
  return (
    <EmptyState
      icon={<LockKey />}
      title="Acesso restrito"
      description={`Peça ao responsável pela loja a permissão “Cadastrar e editar produtos”${purpose && ` ${purpose}`}.`}
    />
  );
}
