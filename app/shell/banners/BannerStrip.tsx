import { useIsDesktop, useOnlineStatus } from '@torvi/ui';
import { Link, useLocation } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import CloudSlash from '~icons/ph/cloud-slash-fill';
import Storefront from '~icons/ph/storefront-fill';
import Trash from '~icons/ph/trash-fill';
import { AnnouncementBanner } from './AnnouncementBanner.tsx';
import { Banner, bannerLinkClasses } from './Banner.tsx';
import { SupportBanner } from './SupportBanner.tsx';
import { useClosedBanners } from './useClosedBanners.ts';
import { VerifyEmailBanner } from './VerifyEmailBanner.tsx';

/** Shows the messages that concern all screens, most urgent first. */
export function BannerStrip() {
  const { me } = useAuth();
  const isOnline = useOnlineStatus();
  const isDesktop = useIsDesktop();
  const { closed, close } = useClosedBanners();
  if (!me) return null;

  const { user, company, companies, impersonation, announcements } = me;
  return (
    <>
      {impersonation && <SupportBanner {...impersonation} />}
      {!isOnline && <OfflineBanner />}
      {company?.deletionScheduledFor && (
        <Banner tone="danger" icon={<Trash />}>
          Exclusão da loja agendada para{' '}
          {/* Formatted by the browser, because the date functions of `@torvi/contracts` would make the app slower to
              start. */}
          {new Date(company.deletionScheduledFor).toLocaleDateString('pt-BR', {
            timeZone: company.timezone,
          })}
          .{' '}
          <Link to={paths.privacySettings} className={bannerLinkClasses}>
            Cancelar exclusão
          </Link>
        </Banner>
      )}
      {!user.emailVerified && !closed.includes('verify') && (
        <VerifyEmailBanner email={user.email} onClose={() => close('verify')} />
      )}
      {announcements
        .filter(({ id }) => !closed.includes(`a:${id}`))
        .map((announcement) => (
          <AnnouncementBanner
            key={announcement.id}
            {...announcement}
            onClose={() => close(`a:${announcement.id}`)}
          />
        ))}
      {company && companies.length > 1 && !isDesktop && <OpenStore name={company.name} />}
    </>
  );
}

/** Shows the name of the current store. Wide layouts show the name in the sidebar instead. */
function OpenStore({ name }: { name: string }) {
  return (
    <p
      data-theme="dark"
      className="relative z-bar flex items-center gap-1.5 bg-dark px-4 pt-1.5 text-caption font-semibold text-ink sm:px-6 first:pt-[calc(0.375rem+env(safe-area-inset-top))]"
    >
      <Storefront aria-hidden="true" className="size-4 shrink-0 text-accent" />
      <span className="cut">{name}</span>
    </p>
  );
}

function OfflineBanner() {
  // The sales screen has an offline message of its own, beside the sales that wait to be sent.
  if (useLocation().pathname === paths.sell) return null;
  return (
    <Banner tone="dark" icon={<CloudSlash />}>
      Você está sem internet. Pode continuar vendendo
      <span className="max-sm:sr-only">: as vendas são enviadas quando a conexão voltar</span>.
    </Banner>
  );
}
