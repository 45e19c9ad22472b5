import { type DeviceSession, formatDateTime, formatRelativeTime } from '@torvi/contracts';
import { Badge, Button, IconTile, toast, useConfirm } from '@torvi/ui';
import { describeDevice } from '#core/browser/describeDevice.ts';
import { useNow } from '#core/browser/useNow.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import Desktop from '~icons/ph/desktop-fill';
import DeviceMobile from '~icons/ph/device-mobile-fill';
import DeviceTablet from '~icons/ph/device-tablet-fill';
import Laptop from '~icons/ph/laptop-fill';
import { useSignOutDevice } from '../api/devices.ts';

interface DeviceRowProps {
  device: DeviceSession;
  disabled: boolean;
}

export function DeviceRow({ device, disabled }: DeviceRowProps) {
  const { id, current, deviceName, userAgent, clientType, ip, createdAt, impersonated } = device;
  const { kind, label } = describeDevice(userAgent, clientType);
  const { timezone } = useMe().company;
  const now = useNow();
  const confirm = useConfirm();
  const signOut = useSignOutDevice();

  async function askToSignOut() {
    const isConfirmed = await confirm({
      title: 'Encerrar esta sessão?',
      description: `O aparelho “${label}” vai precisar entrar de novo com a senha.`,
      confirmLabel: 'Encerrar',
      tone: 'danger',
    });
    if (!isConfirmed) return;
    signOut.mutate(id, { onSuccess: () => toast.success('Sessão encerrada.') });
  }

  const desktopIcon = clientType === 'desktop' ? <Desktop /> : <Laptop />;
  const icons = { mobile: <DeviceMobile />, tablet: <DeviceTablet />, desktop: desktopIcon };
  const lastAccess = current
    ? 'Ativo agora'
    : `Último acesso ${formatRelativeTime(device.lastSeenAt, now, timezone)}`;
  return (
    <li className="flex min-h-18 items-center gap-3.5 px-4 py-2.5 sm:px-5">
      <IconTile tone="neutral" className="size-10 rounded-lg [&_svg]:size-5">
        {icons[kind]}
      </IconTile>
      <div className="min-w-0 grow">
        <div className="flex flex-wrap items-center gap-x-2 gap-y-0.5">
          <span className="font-medium wrap-anywhere">{deviceName || label}</span>
          {current && (
            <Badge size="sm" tone="success">
              Este aparelho
            </Badge>
          )}
          {impersonated && (
            <Badge size="sm" tone="warning">
              Suporte
            </Badge>
          )}
        </div>
        <p
          title={`Entrou em ${formatDateTime(createdAt, timezone)}`}
          className="line-clamp-2 text-caption text-ink-3"
        >
          {lastAccess}
          {ip && (
            <>
              {'\u00a0· '}
              <span className="whitespace-nowrap">IP {ip}</span>
            </>
          )}
        </p>
      </div>
      {!current && (
        <Button
          variant="danger-ghost"
          size="sm"
          aria-label={`Encerrar ${deviceName || label}`}
          disabled={disabled}
          loading={signOut.isPending}
          onClick={askToSignOut}
        >
          Encerrar
        </Button>
      )}
    </li>
  );
}
