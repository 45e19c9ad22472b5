import { roleLabels, type TeamMember } from '@torvi/contracts';
import { Avatar, Badge, cx } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import CaretRight from '~icons/ph/caret-right-bold';

export function MemberRow({ member }: { member: TeamMember }) {
  const { id, name, email, role, isYou } = member;
  const isDisabled = member.status === 'disabled';
  return (
    <Link
      to={paths.member(id)}
      className="flex min-h-18 items-center gap-3 px-4 py-2.5 -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 active:bg-surface-3"
    >
      <Avatar name={name} size={44} className={cx(isDisabled && 'opacity-50 grayscale')} />
      <span className="min-w-0 grow">
        <span className="flex items-center gap-2">
          <span
            className={cx('line-clamp-2 font-medium wrap-anywhere', isDisabled && 'text-ink-3')}
          >
            {name}
          </span>
          {isYou && (
            <Badge size="sm" tone="primary">
              Você
            </Badge>
          )}
        </span>
        <span className="cut block text-caption text-ink-3">
          {isDisabled && <span className="text-danger">Desativado · </span>}
          {email}
        </span>
      </span>
      <span className="cut max-w-28 shrink-0 text-ink-2 text-label">{roleLabels[role]}</span>
      <CaretRight aria-hidden="true" className="size-4 shrink-0 text-ink-3 max-sm:hidden" />
    </Link>
  );
}
