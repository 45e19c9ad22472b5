import type { ImpersonationInfo } from '@torvi/contracts';
import Headset from '~icons/ph/headset-fill';
import { useSignOut } from '../frame/useSignOut.ts';
import { Banner, bannerLinkClasses } from './Banner.tsx';

/** A support agent is using the account, in a window of their own. */
export function SupportBanner({ adminName, expiresAt }: ImpersonationInfo) {
  const signOut = useSignOut();
  // The agent's clock counts, wherever the shop is.
  const until = new Date(expiresAt).toLocaleTimeString('pt-BR', {
    hour: '2-digit',
    minute: '2-digit',
  });

  async function leave() {
    // Browsers refuse this for windows that no script has opened. Those stay at the sign-in.
    if (await signOut()) window.close();
  }

  return (
    <Banner tone="danger" icon={<Headset />}>
      Modo suporte: {adminName} está acessando esta conta até {until}.{' '}
      <button type="button" className={bannerLinkClasses} onClick={leave}>
        Encerrar acesso
      </button>
    </Banner>
  );
}
