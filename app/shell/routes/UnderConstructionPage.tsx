import { buttonClasses, EmptyState, IlloTeam } from '@torvi/ui';
import { Link, useLocation } from 'react-router';
import { findActiveNavItem } from '#core/navigation/activeNavItem.ts';
import { paths } from '#core/navigation/paths.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { CenteredPage } from '../session/CenteredPage.tsx';

/** Stands in for every screen that is still to come. */
export function UnderConstructionPage() {
  const { me } = useAuth();
  const { pathname } = useLocation();
  const notice = (
    <EmptyState
      illustration={<IlloTeam />}
      title="Em construção"
      description="Esta tela ainda não está pronta."
      actions={
        !me && (
          <Link to={paths.login} className={buttonClasses({ variant: 'outline' })}>
            Voltar para a entrada
          </Link>
        )
      }
    />
  );
  if (!me?.company) return <CenteredPage>{notice}</CenteredPage>;
  return (
    <PageScaffold title={findActiveNavItem(pathname)?.label ?? 'Torvi'}>{notice}</PageScaffold>
  );
}
