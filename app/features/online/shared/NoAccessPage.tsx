import { EmptyState } from '@torvi/ui';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import LockKey from '~icons/ph/lock-key-fill';

/** In place of a page of the online store that the member has no right to. */
export function NoAccessPage({ title }: { title: string }) {
  return (
    <PageScaffold title={title}>
      <EmptyState
        icon={<LockKey />}
        title="Você não tem acesso a esta área"
        description="Peça ao responsável pela loja para liberar a permissão no cadastro da sua equipe."
      />
    </PageScaffold>
  );
}
