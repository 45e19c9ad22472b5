import { ActionMenu, Avatar } from '@torvi/ui';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import ArrowsLeftRight from '~icons/ph/arrows-left-right';
import DeviceMobile from '~icons/ph/device-mobile';
import ShieldCheck from '~icons/ph/shield-check';
import SignOut from '~icons/ph/sign-out';
import { SwitchStoreDialog } from './SwitchStoreDialog.tsx';
import { useSignOut } from './useSignOut.ts';

export function AccountMenu() {
  const { user, companies } = useMe();
  const navigate = useNavigate();
  const signOut = useSignOut();
  const [isSwitching, setSwitching] = useState(false);
  return (
    <>
      <ActionMenu
        label={`Conta de ${user.name}`}
        trigger={
          <button
            type="button"
            title={`${user.name} · ${user.email}`}
            className="touch-area ml-1 rounded-full"
          >
            <Avatar name={user.name} size={30} />
          </button>
        }
        items={[
          {
            label: 'Perfil e segurança',
            icon: <ShieldCheck />,
            onSelect: () => navigate(paths.security),
          },
          {
            label: 'Trocar de loja',
            icon: <ArrowsLeftRight />,
            hidden: companies.length < 2,
            onSelect: () => setSwitching(true),
          },
          {
            label: 'Usar no celular',
            icon: <DeviceMobile />,
            onSelect: () => navigate(`${paths.help}#instalar`),
          },
          'separator',
          { label: 'Sair', icon: <SignOut />, tone: 'danger', onSelect: signOut },
        ]}
      />
      <SwitchStoreDialog open={isSwitching} onOpenChange={setSwitching} />
    </>
  );
}
