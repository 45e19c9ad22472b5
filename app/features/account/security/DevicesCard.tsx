import { countLabel } from '@torvi/contracts';
import { Button, cx, ListSkeleton, toast, useConfirm, useIsTabletUp } from '@torvi/ui';
import { ReadList } from '#core/page/ReadList.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Devices from '~icons/ph/devices-fill';
import SignOut from '~icons/ph/sign-out';
import { useDevices, useSignOutOthers } from '../api/devices.ts';
import { DeviceRow } from './DeviceRow.tsx';

export function DevicesCard({ disabled }: { disabled: boolean }) {
  const devices = useDevices();
  const confirm = useConfirm();
  const signOutOthers = useSignOutOthers();
  const isWide = useIsTabletUp();

  async function askToSignOutOthers() {
    const isConfirmed = await confirm({
      title: 'Encerrar todas as outras sessões?',
      description:
        'Todos os outros aparelhos serão desconectados. Este aparelho continua conectado.',
      confirmLabel: 'Encerrar todas',
      tone: 'danger',
    });
    if (!isConfirmed) return;
    signOutOthers.mutate(undefined, {
      onSuccess: ({ count }) =>
        toast.success(countLabel(count, 'sessão encerrada.', 'sessões encerradas.')),
    });
  }

  const hasOthers = devices.data?.some(({ current }) => !current);
  // Until the sessions are loaded, the button is invisible but takes up its space, so that the layout doesn't shift.
  const endOthers = hasOthers !== false && (
    <Button
      className={cx(!hasOthers && 'invisible')}
      variant="danger-soft"
      size="sm"
      leftIcon={<SignOut />}
      disabled={disabled}
      loading={signOutOthers.isPending}
      onClick={askToSignOutOthers}
    >
      Encerrar todas as outras
    </Button>
  );
  return (
    <SettingsCard
      icon={<Devices />}
      title="Sessões ativas"
      description="Aparelhos conectados à sua conta. Não reconhece algum? Encerre e troque a senha."
      action={isWide && endOthers}
      flush
    >
      <ReadList list={devices} what="as sessões" flush skeleton={<ListSkeleton rows={3} />}>
        {(list) => (
          <ul className="divide-y divide-line">
            {list.map((device) => (
              <DeviceRow key={device.id} device={device} disabled={disabled} />
            ))}
          </ul>
        )}
      </ReadList>
      {endOthers && !isWide && <div className="px-4 py-3">{endOthers}</div>}
    </SettingsCard>
  );
}
