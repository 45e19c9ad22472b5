import { useQuery } from '@tanstack/react-query';
import { roleLabels, storeNameWithNoun } from '@torvi/contracts';
import { Button, buttonClasses, Notice, PageLoader } from '@torvi/ui';
import { Link, useParams } from 'react-router';
import { ApiError, errorMessage } from '#core/api/errors.ts';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { useHasJustSignedIn } from '#core/session/useHasJustSignedIn.ts';
import { AuthLayout } from '../AuthLayout.tsx';
import { type InvitePreview, publicCalls } from '../publicCalls.ts';
import { AcceptInviteForm } from './AcceptInviteForm.tsx';

export function AcceptInvitePage() {
  const { token = '' } = useParams();
  const isEntering = useHasJustSignedIn();
  return isEntering ? <Waiting label="Abrindo a loja..." /> : <Invite token={token} />;
}

function Invite({ token }: { token: string }) {
  const { isLoading } = useAuth();
  const invite = useQuery({
    queryKey: ['invite', token],
    queryFn: async () => (await publicCalls.findInvite(token)) ?? null,
    retry: false,
  });

  // Also waits for the session, because the form depends on whether the user is signed in.
  if (invite.isPending || isLoading) return <Waiting />;
  if (!invite.data) return <NoInvite error={invite.error} onRetry={() => invite.refetch()} />;
  return <OpenInvite token={token} invite={invite.data} />;
}

function OpenInvite({ token, invite }: { token: string; invite: InvitePreview }) {
  const { me } = useAuth();
  const { companyName, invitedBy, role, email } = invite;
  const invitation = invitedBy ? `${invitedBy} convidou você` : 'Você foi convidado';

  return (
    <AuthLayout
      title={`Entrar na equipe da ${storeNameWithNoun(companyName)}`}
      subtitle={`${invitation} como ${roleLabels[role]}. Convite para ${email}.`}
    >
      {me && me.user.email !== email ? (
        <Notice tone="warning" role="alert">
          Você está conectado como {me.user.email}. Saia dessa conta para aceitar este convite.
        </Notice>
      ) : (
        <AcceptInviteForm token={token} invite={invite} />
      )}
    </AuthLayout>
  );
}

function NoInvite({ error, onRetry }: { error: unknown; onRetry: () => void }) {
  // Without an answer from the server, the invitation may still be valid.
  const isUnanswered = error instanceof ApiError && (error.status === 0 || error.status >= 500);
  return (
    <AuthLayout title={isUnanswered ? 'Convite' : 'Convite inválido'}>
      <p role="alert">{errorMessage(error)}</p>
      {isUnanswered && (
        <Button size="lg" block onClick={onRetry}>
          Tentar de novo
        </Button>
      )}
      <Link
        to={paths.login}
        className={buttonClasses({ variant: isUnanswered ? 'ghost' : 'primary', block: true })}
      >
        Ir para o login
      </Link>
    </AuthLayout>
  );
}

function Waiting({ label }: { label?: string }) {
  return (
    <AuthLayout title="Convite">
      <PageLoader label={label} className="min-h-48" />
    </AuthLayout>
  );
}
