import { Button, EmptyState, IlloTeam } from '@torvi/ui';
import SignOut from '~icons/ph/sign-out';
import { StoreList } from '../frame/StoreList.tsx';
import { useSignOut } from '../frame/useSignOut.ts';
import { CenteredPage } from './CenteredPage.tsx';

/** Lets signed-in users choose a store when their session has none. */
export function StoreChoice({ hasStores }: { hasStores: boolean }) {
  const signOut = useSignOut();

  return (
    <CenteredPage>
      {hasStores ? (
        <>
          <EmptyState
            compact
            illustration={<IlloTeam />}
            title="Escolha uma loja"
            description="Selecione a loja que deseja abrir."
          />
          <StoreList />
        </>
      ) : (
        <EmptyState
          illustration={<IlloTeam />}
          title="Você não tem acesso a nenhuma loja"
          description="Seu acesso pode ter sido removido. Peça um novo convite ao responsável pela loja."
        />
      )}
      <Button variant="ghost" block leftIcon={<SignOut />} onClick={signOut} className="mt-4">
        Sair
      </Button>
    </CenteredPage>
  );
}
