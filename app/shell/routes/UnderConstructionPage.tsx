import { EmptyState, IlloTeam } from '@torvi/ui';
import { useLocation } from 'react-router';
import { findActiveNavItem } from '#core/navigation/activeNavItem.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';

/** Stands in for every screen that is still to come. */
export function UnderConstructionPage() {
  const { pathname } = useLocation();
  const area = findActiveNavItem(pathname);
  return (
    <PageScaffold title={area?.label ?? 'Torvi'} back={area?.to !== pathname && area?.to}>
      <EmptyState
        illustration={<IlloTeam />}
        title="Em construção"
        description="Esta tela ainda não está pronta."
      />
    </PageScaffold>
  );
}
