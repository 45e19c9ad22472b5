import type { CompanyOption } from '@torvi/contracts';
import { Avatar, Button, EmptyState, IlloTeam, ListGroup, ListItem } from '@torvi/ui';
import SignOut from '~icons/ph/sign-out';
import { useSignOut } from '../frame/useSignOut.ts';
import { useSwitchStore } from '../frame/useSwitchStore.ts';
import { CenteredPage } from './CenteredPage.tsx';

/** For people who are signed in while no store is open. */
export function StoreChoice({ stores }: { stores: CompanyOption[] }) {
  const open = useSwitchStore();
  const signOut = useSignOut();

  return (
    <CenteredPage>
      {stores.length > 0 ? (
        <>
          <EmptyState
            compact
            illustration={<IlloTeam />}
            title="Escolha uma loja"
            description="Selecione a loja que deseja abrir."
          />
          <ListGroup inset>
            {stores.map((store) => (
              <ListItem
                key={store.id}
                leading={<Avatar name={store.name} src={store.logoUrl} size={36} />}
                title={store.name}
                onClick={() => open(store.id)}
              />
            ))}
          </ListGroup>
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
