import { type Announcement, entryOf } from '@torvi/contracts';
import Megaphone from '~icons/ph/megaphone-fill';
import { Banner, type BannerTone, bannerLinkClasses } from './Banner.tsx';

/** Banner colours for the levels of announcements. Other levels use `info`. */
const tones: Partial<Record<string, BannerTone>> = {
  critical: 'danger',
  warning: 'warning',
  success: 'success',
};

interface AnnouncementBannerProps extends Announcement {
  onClose: () => void;
}

export function AnnouncementBanner({ level, title, body, link, onClose }: AnnouncementBannerProps) {
  return (
    <Banner tone={entryOf(tones, level) ?? 'info'} icon={<Megaphone />} onClose={onClose}>
      <strong className="font-semibold">{title}</strong> {body}{' '}
      {link && (
        <a href={link} target="_blank" rel="noreferrer" className={bannerLinkClasses}>
          Saiba mais
        </a>
      )}
    </Banner>
  );
}
