import { buttonClasses, cx, IconButton } from '@torvi/ui';
import type { ReactNode } from 'react';
import X from '~icons/ph/x-bold';

const BANNER_TONES = {
  info: 'bg-info-soft text-info',
  warning: 'bg-warning-soft text-warning',
  danger: 'bg-danger-solid text-on-danger',
  dark: 'bg-dark text-on-dark',
  success: 'bg-success-soft text-success',
};

export type BannerTone = keyof typeof BANNER_TONES;

/** CSS classes for a link or button in the text of a banner. */
export const bannerLinkClasses = `${buttonClasses({ variant: 'link' })} text-current underline`;

interface BannerProps {
  tone: BannerTone;
  icon: ReactNode;
  children: ReactNode;
  /** Closes the banner. Absent: the user can't close the banner. */
  onClose?: (() => void) | undefined;
}

/** Shows a message above the page, about something that concerns all screens. */
export function Banner({ tone, icon, children, onClose }: BannerProps) {
  return (
    <div
      role="status"
      className={cx(
        'relative z-bar flex animate-appear items-center gap-3 border-b border-current/12 px-4 py-2 text-label first:pt-[calc(0.5rem+env(safe-area-inset-top))]',
        BANNER_TONES[tone],
      )}
    >
      <span
        aria-hidden="true"
        className="grid size-7 shrink-0 place-items-center rounded-full bg-current/12 [&_svg]:size-4"
      >
        {icon}
      </span>
      <p className="min-w-0 grow text-balance wrap-anywhere">{children}</p>
      {onClose && (
        <IconButton
          size="sm"
          aria-label="Fechar aviso"
          onClick={onClose}
          className="-my-0.5 -mr-1.5 text-current hover:bg-current/12"
        >
          <X />
        </IconButton>
      )}
    </div>
  );
}
