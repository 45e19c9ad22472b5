import { Button } from '@torvi/ui';
import { useState } from 'react';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Key from '~icons/ph/key-fill';
import { ChangePasswordSheet } from './ChangePasswordSheet.tsx';

export function PasswordCard({ disabled }: { disabled: boolean }) {
  const [isChanging, setChanging] = useState(false);
  return (
    <>
      <SettingsCard
        icon={<Key />}
        title="Senha"
        description="Use uma senha longa, que você não usa em outros sites."
        action={
          <Button variant="outline" size="sm" disabled={disabled} onClick={() => setChanging(true)}>
            Trocar senha
          </Button>
        }
      />
      {isChanging && <ChangePasswordSheet onClosed={() => setChanging(false)} />}
    </>
  );
}
