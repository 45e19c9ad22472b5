import { roleLabels } from '@torvi/contracts';
import {
  Avatar,
  Button,
  buttonClasses,
  EmptyState,
  IlloTeam,
  ListGroup,
  ListItem,
} from '@torvi/ui';
import { Link, useNavigate } from 'react-router';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { CenteredPage } from '../session/CenteredPage.tsx';

/** Stands in for every screen that is still to come. */
export function UnderConstructionPage() {
  const { me } = useAuth();
  return (
    <CenteredPage>
      <EmptyState
        illustration={<IlloTeam />}
        title="Em construção"
        description="Esta tela ainda não está pronta."
        actions={
          !me && (
            <Link to="/entrar" className={buttonClasses({ variant: 'outline' })}>
              Voltar para a entrada
            </Link>
          )
        }
      />
      {me?.company && <OpenSession />}
    </CenteredPage>
  );
}

function OpenSession() {
  const { me, switchCompany, logout } = useAuth();
  const navigate = useNavigate();
  if (!me) return null;

  async function leave() {
    await logout();
    await navigate('/entrar');
  }

  return (
    <>
      <ListGroup inset>
        <ListItem
          leading={<Avatar name={me.user.name} size={36} />}
          title={me.user.name}
          subtitle={me.user.email}
        />
        {me.companies.map((store) => {
          const isOpen = store.id === me.company?.id;
          return (
            <ListItem
              key={store.id}
              leading={<Avatar name={store.name} src={store.logoUrl} size={36} />}
              title={store.name}
              subtitle={roleLabels[store.role]}
              trailing={isOpen ? 'Aberta' : 'Abrir'}
              {...(!isOpen && { onClick: () => switchCompany(store.id) })}
            />
          );
        })}
      </ListGroup>
      <Button variant="ghost" block onClick={leave} className="mt-4">
        Sair
      </Button>
    </>
  );
}
