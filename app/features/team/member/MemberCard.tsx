import { formatDate, formatRelativeTime, roleLabels, type TeamMember } from '@torvi/contracts';
import { Avatar, Badge, Card, CardBody } from '@torvi/ui';
import { useNow } from '#core/browser/useNow.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import Crown from '~icons/ph/crown-fill';

export function MemberCard({ member }: { member: TeamMember }) {
  const { name, email, role, status, lastAccessAt, createdAt } = member;
  const { timezone } = useMe().company;
  const now = useNow();
  const access = lastAccessAt
    ? `Último acesso ${formatRelativeTime(lastAccessAt, now, timezone)}`
    : 'Ainda não acessou';
  return (
    <Card>
      <CardBody className="flex items-center gap-4">
        <Avatar name={name} size={56} />
        <div className="min-w-0">
          <div className="flex flex-wrap items-center gap-x-2 gap-y-1">
            <h2 className="font-semibold text-title wrap-anywhere">{name}</h2>
            {role === 'owner' ? (
              <Badge size="sm" tone="new">
                <Crown />
                Proprietário
              </Badge>
            ) : (
              <Badge size="sm" tone="primary">
                {roleLabels[role]}
              </Badge>
            )}
            {status === 'disabled' && (
              <Badge size="sm" tone="danger">
                Desativado
              </Badge>
            )}
          </div>
          <p className="text-ink-2 text-label wrap-anywhere">{email}</p>
          <p className="text-caption text-ink-3">
            {access} · na equipe desde {formatDate(createdAt, timezone)}
          </p>
        </div>
      </CardBody>
    </Card>
  );
}
