import { Button, EmptyState } from '@torvi/ui';
import { isRouteErrorResponse, useRouteError } from 'react-router';
import ArrowClockwise from '~icons/ph/arrow-clockwise';
import Warning from '~icons/ph/warning';

/** Both ways out load the page anew, and with it the code of a screen that failed to load. */
export function RouteErrorPage() {
  const error = useRouteError();
  const isMissing = isRouteErrorResponse(error) && error.status === 404;
  return (
    <main className="grid min-h-dvh place-items-center">
      <EmptyState
        icon={<Warning />}
        title={isMissing ? 'Página não encontrada' : 'Algo deu errado'}
        description={
          isMissing
            ? 'O endereço pode ter mudado.'
            : 'Tivemos um problema ao abrir esta tela. Tente recarregar.'
        }
        actions={
          <>
            <Button variant="outline" onClick={() => location.assign('/inicio')}>
              Ir para o início
            </Button>
            <Button leftIcon={<ArrowClockwise />} onClick={() => location.reload()}>
              Recarregar
            </Button>
          </>
        }
      />
    </main>
  );
}
