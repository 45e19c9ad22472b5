import { AppHeader, cx, useIsDesktop } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useLocation } from 'react-router';
import { findActiveNavItem, isTopLevelPath } from '../navigation/activeNavItem.ts';
import { paths } from '../navigation/paths.ts';
import { BackButton } from './BackButton.tsx';
import { useHeaderTools } from './HeaderTools.ts';
import { HeaderToneContext } from './headerTone.ts';
import { PageTitle } from './PageTitle.tsx';
import { WindowTitle } from './WindowTitle.tsx';

export const pageWidths = {
  md: 'max-w-[48rem]',
  lg: 'max-w-[64rem]',
  xl: 'max-w-page',
  full: '',
};

export interface PageScaffoldProps {
  title: ReactNode;
  /** Title of the browser tab. Absent: `title`, if that is a text. */
  windowTitle?: string | undefined;
  subtitle?: ReactNode;
  /** Path of the parent page, or `true` for the previous page in the history. Absent: there is no back button. */
  back?: string | boolean | undefined;
  /** Buttons of the page in its header. */
  actions?: ReactNode;
  /** Content that stays visible below the header, for example tabs. */
  header?: ReactNode;
  /** Whether the content reaches the edges, without padding. */
  bleed?: boolean | undefined;
  width?: keyof typeof pageWidths | undefined;
  className?: string | undefined;
  children?: ReactNode;
}

/** Shows the frame of a page: a header that stays visible, and the content in one column below. */
export function PageScaffold({
  title,
  windowTitle = typeof title === 'string' ? title : '',
  subtitle,
  back,
  actions,
  header,
  bleed,
  width = 'lg',
  className,
  children,
}: PageScaffoldProps) {
  const isDesktop = useIsDesktop();
  const tone = isDesktop ? 'light' : 'dark';
  const { pathname } = useLocation();
  const tools = useHeaderTools();

  const above = isDesktop && back ? findActiveNavItem(pathname) : undefined;
  const crumb = above && above.label !== title ? above : undefined;
  const showsBell = !back && isTopLevelPath(pathname) && pathname !== paths.notifications;

  return (
    <HeaderToneContext value={tone}>
      {windowTitle && <WindowTitle>{windowTitle}</WindowTitle>}
      <AppHeader
        variant={tone}
        left={
          back ? (
            <BackButton to={back} variant={isDesktop ? 'ghost' : 'on-dark'} />
          ) : (
            !isDesktop && tools.menuButton
          )
        }
        title={isDesktop ? <PageTitle title={title} crumb={crumb} /> : title}
        subtitle={subtitle}
        right={
          isDesktop ? (
            <>
              {actions}
              {actions && <span className="mx-1.5 h-6 w-px bg-line-strong" />}
              {tools.toolbar}
            </>
          ) : (
            <>
              {actions}
              {showsBell && tools.notifications}
            </>
          )
        }
      >
        {header}
      </AppHeader>
      <div className={cx('mx-auto w-full', pageWidths[width], !bleed && 'p-4 sm:p-6', className)}>
        {children}
      </div>
    </HeaderToneContext>
  );
}
