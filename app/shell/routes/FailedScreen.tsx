import { useLocation } from 'react-router';
import { findActiveNavItem } from '#core/navigation/activeNavItem.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';

const advice = new Error('Tente de novo. Se continuar assim, confira sua conexão.');

/** Shows that a screen has failed, inside the app's frame, which stays usable. */
export function FailedScreen({ onRetry }: { onRetry: () => void }) {
  const { pathname } = useLocation();
  return (
    <PageScaffold title={findActiveNavItem(pathname)?.label ?? ''}>
      <LoadError title="Não foi possível abrir esta tela" error={advice} onRetry={onRetry} />
    </PageScaffold>
  );
}
