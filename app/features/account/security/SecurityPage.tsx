import { Notice } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useReauth } from '#core/session/useReauth.tsx';
import { SettingsPageLayout } from '#core/settings/SettingsPageLayout.tsx';
import Headset from '~icons/ph/headset-fill';
import { DevicesCard } from './DevicesCard.tsx';
import { PasswordCard } from './PasswordCard.tsx';
import { ProfileCard } from './ProfileCard.tsx';
import { TwoStepCard } from './TwoStepCard.tsx';

/** Shows the settings of the user's own account, which is the same in all their stores. */
export function SecurityPage() {
  const isSupport = Boolean(useMe().impersonation);
  const reauth = useReauth();
  return (
    <SettingsPageLayout
      title="Minha conta e segurança"
      description="Seu acesso ao Torvi: perfil, senha, verificação em duas etapas e os aparelhos conectados."
    >
      {isSupport && (
        <Notice tone="warning" icon={<Headset />} title="Acesso do suporte">
          Durante o acesso do suporte, alterações de senha, verificação em duas etapas e sessões
          ficam bloqueadas.
        </Notice>
      )}
      <ProfileCard disabled={isSupport} />
      <PasswordCard disabled={isSupport} />
      <TwoStepCard disabled={isSupport} run={reauth.run} />
      <DevicesCard disabled={isSupport} />
      {reauth.element}
    </SettingsPageLayout>
  );
}
