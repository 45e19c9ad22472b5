import { Spinner } from '@torvi/ui';
import CloudUp from '~icons/ph/cloud-arrow-up';
import WifiSlash from '~icons/ph/wifi-slash';

export function OutboxIcon({ online, syncing }: { online: boolean; syncing: boolean }) {
  if (syncing) return <Spinner />;
  const Icon = online ? CloudUp : WifiSlash;
  return <Icon aria-hidden="true" className="shrink-0" />;
}
