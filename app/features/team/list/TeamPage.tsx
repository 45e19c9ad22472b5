import type { TeamInvite, TeamMember } from '@torvi/contracts';
import {
  Button,
  Card,
  EmptyState,
  IlloTeam,
  ListSkeleton,
  lateSheet,
  SearchInput,
  SectionTitle,
} from '@torvi/ui';
import { useState } from 'react';
import { useScrollToTopOnNavigate } from '#core/browser/useScrollToTopOnNavigate.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { ReadList } from '#core/page/ReadList.tsx';
import { ReadRecord } from '#core/page/ReadRecord.tsx';
import { useAnnounceResultCount } from '#core/page/useAnnounceResultCount.ts';
import { usePermission } from '#core/session/usePermission.ts';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import UserPlus from '~icons/ph/user-plus';
import { useTeamInvites } from '../api/invites.ts';
import { useTeamMembers } from '../api/members.ts';
import { findInvites, findMembers } from './findInTeam.ts';
import { InviteRow } from './InviteRow.tsx';
import { MemberRow } from './MemberRow.tsx';

const InviteSheet = lateSheet(async () => (await import('../invite/InviteSheet.tsx')).InviteSheet);

export function TeamPage() {
  useScrollToTopOnNavigate();
  if (usePermission('users.manage')) return <Team />;
  return (
    <PageScaffold title="Equipe">
      <EmptyState
        illustration={<IlloTeam />}
        title="Sem acesso"
        description="Somente quem gerencia a equipe pode ver e convidar pessoas."
      />
    </PageScaffold>
  );
}

function Team() {
  const [search, setSearch] = useState('');
  const [isInviting, setInviting] = useState(false);
  const members = useTeamMembers();
  const invites = useTeamInvites();
  const found = [
    ...findMembers(members.data ?? [], search),
    ...findInvites(invites.data ?? [], search),
  ];
  useAnnounceResultCount(search.trim(), found.length);
  const invite = () => setInviting(true);

  return (
    <PageScaffold
      title="Equipe"
      width="md"
      className="grid grid-cols-1 gap-6"
      actions={
        <HeaderAction showLabel icon={<UserPlus />} label="Convidar pessoa" onClick={invite} />
      }
    >
      <SearchInput placeholder="Buscar na equipe" value={search} onChange={setSearch} />
      <ReadList list={members} what="a equipe" skeleton={<ListSkeleton rows={3} />}>
        {(team) => (
          <>
            <Members team={team} search={search} onClearSearch={() => setSearch('')} />
            {search.trim() === '' && team.length <= 1 && invites.data?.length === 0 && (
              <NobodyElse onInvite={invite} />
            )}
          </>
        )}
      </ReadList>
      <ReadRecord
        read={invites}
        title="Não foi possível carregar os convites pendentes"
        skeleton={null}
      >
        {(pending) => <Invites invites={findInvites(pending, search)} />}
      </ReadRecord>
      <InviteSheet open={isInviting} onOpenChange={setInviting} />
    </PageScaffold>
  );
}

interface MembersProps {
  team: readonly TeamMember[];
  search: string;
  onClearSearch: () => void;
}

function Members({ team, search, onClearSearch }: MembersProps) {
  const found = findMembers(team, search);
  const active = team.filter(({ status }) => status === 'active').length;
  return (
    <section aria-label="Equipe" className="grid grid-cols-1 gap-3">
      <SectionTitle>
        Equipe ({active} {active === 1 ? 'ativo' : 'ativos'})
      </SectionTitle>
      {found.length > 0 ? (
        <Card className="divide-y divide-line">
          {found.map((member) => (
            <MemberRow key={member.id} member={member} />
          ))}
        </Card>
      ) : (
        <EmptyState
          compact
          icon={<MagnifyingGlass />}
          title={`Ninguém encontrado para “${search}”.`}
          actions={
            <Button variant="outline" onClick={onClearSearch}>
              Limpar busca
            </Button>
          }
        />
      )}
    </section>
  );
}

function Invites({ invites }: { invites: readonly TeamInvite[] }) {
  if (invites.length === 0) return null;
  return (
    <section aria-label="Convites pendentes" className="grid grid-cols-1 gap-3">
      <SectionTitle>Convites pendentes ({invites.length})</SectionTitle>
      <Card className="divide-y divide-line">
        {invites.map((each) => (
          // Keyed by e-mail address, because an invitation gets a new id each time it is sent.
          <InviteRow key={each.email} invite={each} />
        ))}
      </Card>
    </section>
  );
}

function NobodyElse({ onInvite }: { onInvite: () => void }) {
  return (
    <EmptyState
      compact
      illustration={<IlloTeam />}
      title="Venda com a sua equipe"
      description="Convide vendedores e gerentes. Cada um entra com a própria senha, e você define o que cada pessoa pode ver e fazer."
      actions={
        <Button leftIcon={<UserPlus />} onClick={onInvite}>
          Convidar pessoa
        </Button>
      }
    />
  );
}
