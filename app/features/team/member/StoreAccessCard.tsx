import { Button } from '@torvi/ui';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import type { MemberAccessActions } from './useMemberAccessActions.ts';

interface StoreAccessCardProps {
  access: MemberAccessActions;
  disabled: boolean;
}

export function StoreAccessCard({ access, disabled }: StoreAccessCardProps) {
  return (
    <SettingsCard title="Acesso à loja">
      <div className="flex gap-2 max-sm:flex-col">
        <Button
          variant="outline"
          disabled={disabled}
          loading={access.isSwitching}
          onClick={access.switchAccess}
        >
          {access.isActive ? 'Desativar acesso' : 'Reativar acesso'}
        </Button>
        <Button
          variant="danger-soft"
          disabled={disabled}
          loading={access.isRemoving}
          onClick={access.askToRemove}
        >
          Remover da equipe
        </Button>
      </div>
      <p className="text-caption text-ink-3">
        Desativar é temporário e guarda as configurações. Remover exige um novo convite para voltar.
      </p>
    </SettingsCard>
  );
}
