import { EmptyState, IlloTeam } from '@torvi/ui';
import { paths } from '#core/navigation/paths.ts';
import { useRecordId } from '#core/navigation/useRecordId.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { RecordPage } from '#core/page/RecordPage.tsx';
import { FormOutline } from '#core/page/RouteSkeleton.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useTeamMembers } from '../api/members.ts';
import { MemberEditor } from './MemberEditor.tsx';

export function MemberPage() {
  const id = useRecordId();
  const mayManage = usePermission('users.manage');
  const team = useTeamMembers(mayManage);

  if (!mayManage) {
    return (
      <PageScaffold title="Usuário" back={paths.team}>
        <EmptyState
          illustration={<IlloTeam />}
          title="Sem acesso"
          description="Somente quem gerencia usuários pode ver esta tela."
        />
      </PageScaffold>
    );
  }
  return (
    <RecordPage
      record={{
        data: team.data?.find((each) => each.id === id),
        error: team.error,
        // False once the team has loaded. `RecordPage` then shows a missing member as not found, instead of waiting for
        // more data.
        isEnabled: team.isPending,
        refetch: team.refetch,
      }}
      title="Usuário"
      back={paths.team}
      width="md"
      skeleton={<FormOutline label="Carregando usuário" />}
      missing={{
        title: 'Usuário não encontrado',
        description: 'Ele pode ter sido removido da equipe.',
      }}
      failed="Não foi possível abrir o usuário"
    >
      {(member) => <MemberEditor key={member.id} member={member} />}
    </RecordPage>
  );
}
