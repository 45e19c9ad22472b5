/*
 * Puts the three privacy cards on one page and decides who may use them. The role, the permission
 * and the support state are worked out here and reach the cards as plain booleans.
 */
import { Notice } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { SettingsPageLayout } from '#core/settings/SettingsPageLayout.tsx';
import Headset from '~icons/ph/headset-fill';
import { DataDownloadCard } from './DataDownloadCard.tsx';
import { StoreDeletionCard } from './StoreDeletionCard.tsx';
import { SupportAccessCard } from './SupportAccessCard.tsx';

/** Shows the settings for support access, data download and deletion of the store. */
export function PrivacyPage() {
  const { impersonation, membership } = useMe();
  // This permission matters for the support switch alone. The download and deletion cards depend
  // on ownership instead.
  const mayChangeSettings = usePermission('settings.manage');
  // A support session disables all three cards, whatever role or permission the session has. The
  // notice above the cards explains why.
  const isSupport = Boolean(impersonation);
  const isOwner = membership.role === 'owner';
  return (
    <SettingsPageLayout
      title="Privacidade e dados"
      description="Seus dados e os dos seus clientes são seus. Aqui você controla quem acessa, baixa uma cópia de tudo ou encerra a conta, como prevê a LGPD."
    >
      {isSupport && (
        <Notice tone="warning" icon={<Headset />} title="Acesso do suporte">
          Estas ações ficam bloqueadas durante o acesso do suporte.
        </Notice>
      )}
      <SupportAccessCard disabled={!mayChangeSettings || isSupport} />
      <DataDownloadCard isOwner={isOwner} disabled={isSupport} />
      <StoreDeletionCard isOwner={isOwner} disabled={isSupport} />
    </SettingsPageLayout>
  );
}
