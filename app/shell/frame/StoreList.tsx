import { Avatar, ListGroup, ListItem } from '@torvi/ui';
import { useAuth } from '#core/session/AuthProvider.tsx';
import Check from '~icons/ph/check-bold';
import { useSwitchStore } from './useSwitchStore.ts';

interface StoreListProps {
  showRoles?: boolean;
  onChoose?: (isOther: boolean) => void;
}

export function StoreList({ showRoles, onChoose }: StoreListProps) {
  const { me } = useAuth();
  const switchStore = useSwitchStore();
  return (
    <ListGroup inset>
      {me?.companies.map(({ id, name, logoUrl, role }) => {
        const isOther = id !== me.company?.id;
        return (
          <ListItem
            key={id}
            leading={<Avatar name={name} src={logoUrl} size={36} />}
            title={name}
            subtitle={showRoles && (role === 'owner' ? 'Proprietário' : 'Equipe')}
            chevron={!me.company}
            trailing={
              !isOther && (
                <Check role="img" aria-label="Loja atual" className="size-4 text-primary-strong" />
              )
            }
            onClick={() => {
              onChoose?.(isOther);
              if (isOther) void switchStore(id);
            }}
          />
        );
      })}
    </ListGroup>
  );
}
