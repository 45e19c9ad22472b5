import { Avatar, ListGroup, ListItem, Sheet } from '@torvi/ui';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { CurrentStoreMark } from './CurrentStoreMark.tsx';
import { useSwitchStore } from './useSwitchStore.ts';

interface SwitchStoreDialogProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

export function SwitchStoreDialog({ open, onOpenChange }: SwitchStoreDialogProps) {
  const { me } = useAuth();
  const switchStore = useSwitchStore();
  if (!me) return null;

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      size="sm"
      title="Trocar de loja"
      description="Escolha a loja que deseja abrir."
    >
      <ListGroup inset>
        {me.companies.map(({ id, name, logoUrl, role }) => {
          const isCurrent = id === me.company?.id;
          return (
            <ListItem
              key={id}
              leading={<Avatar name={name} src={logoUrl} size={36} />}
              title={name}
              subtitle={role === 'owner' ? 'Proprietário' : 'Equipe'}
              chevron={false}
              trailing={isCurrent && <CurrentStoreMark />}
              onClick={() => {
                onOpenChange(false);
                if (!isCurrent) void switchStore(id);
              }}
            />
          );
        })}
      </ListGroup>
    </Sheet>
  );
}
