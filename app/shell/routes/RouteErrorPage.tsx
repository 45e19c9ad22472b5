import { Button } from '@torvi/ui';
import { paths } from '#core/navigation/paths.ts';
import { WindowTitle } from '#core/page/WindowTitle.tsx';

/**
 * Shows that a page has failed or doesn't exist. Both buttons load the whole page again, including code that could not
 * be loaded before.
 */
export function RouteErrorPage({ isMissing = false }: { isMissing?: boolean }) {
  const title = isMissing ? 'Página não encontrada' : 'Algo deu errado';
  return (
    <main className="grid min-h-dvh place-items-center px-6 text-center">
      <div>
        <WindowTitle>{title}</WindowTitle>
        <h1 className="text-heading font-semibold">{title}</h1>
        <p className="mt-1 text-ink-2">
          {isMissing
            ? 'O endereço pode ter mudado.'
            : 'Tivemos um problema ao abrir esta tela. Tente recarregar.'}
        </p>
        <div className="mt-5 flex flex-wrap justify-center gap-2">
          <Button variant="outline" onClick={() => location.assign(paths.home)}>
            Ir para o início
          </Button>
          <Button
            onClick={() => {
              // Removes the state passed by the last navigation. It may come from another version of the app, and be
              // the cause of the failure.
              history.replaceState({ ...history.state, usr: null }, '');
              location.reload();
            }}
          >
            Recarregar
          </Button>
        </div>
      </div>
    </main>
  );
}
