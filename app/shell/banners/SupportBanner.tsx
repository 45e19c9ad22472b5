import type { ImpersonationInfo } from '@torvi/contracts';
import Headset from '~icons/ph/headset-fill';
import { useSignOut } from '../frame/useSignOut.ts';
import { Banner, bannerLinkClasses } from './Banner.tsx';

/** Reminds support agents that they are using a customer's account, and until when. */
export function SupportBanner({ adminName, expiresAt }: ImpersonationInfo) {
  const signOut = useSignOut();
  // In the agent's time zone, not the shop's, because the agent reads the banner.
  const until = new Date(expiresAt).toLocaleTimeString('pt-BR', {
    hour: '2-digit',
    minute: '2-digit',
  });

  async function leave() {
    // Browsers close only windows that a script has opened. Other windows stay on the sign-in page.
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
