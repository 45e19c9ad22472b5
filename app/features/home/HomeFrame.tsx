import { ReportSkeleton, Skeleton, useIsDesktop } from '@torvi/ui';
import type { ReactNode } from 'react';
import { PageScaffold } from '#core/page/PageScaffold.tsx';

interface HomeFrameProps {
  actions?: ReactNode;
  greeting?: ReactNode;
  figures?: ReactNode;
  children?: ReactNode;
}

/**
 * Lays out the start page, with a skeleton for each part that is undefined. Also shown, without any parts, while the
 * page's code loads.
 */
export function HomeFrame({
  actions,
  greeting = <GreetingOutline />,
  figures = <FiguresOutline />,
  children = <ReportSkeleton tiles={0} label="Carregando o Início" />,
}: HomeFrameProps) {
  const isDesktop = useIsDesktop();
  return (
    <PageScaffold title="Início" width="xl" actions={actions}>
      <div className="grid grid-cols-1 gap-3 sm:gap-4">
        {/* On narrow screens, the dark background of the page header continues down to the figures. */}
        <div
          data-theme={isDesktop ? undefined : 'dark'}
          className="grid grid-cols-1 gap-4 max-lg:-mx-4 max-lg:-mt-4 max-lg:rounded-b-3xl max-lg:bg-dark max-lg:px-4 max-lg:pt-1.5 max-lg:pb-5 sm:max-lg:-mx-6 sm:max-lg:-mt-6 sm:max-lg:px-6 lg:gap-5"
        >
          {greeting}
          {figures}
        </div>
        {children}
      </div>
    </PageScaffold>
  );
}

function GreetingOutline() {
  return (
    <div className="grid h-25 content-start gap-2.5 pt-0.5 sm:h-13">
      <Skeleton className="h-3.5 w-40" />
      <Skeleton className="h-6 w-52" />
    </div>
  );
}

function FiguresOutline() {
  return (
    <div
      data-theme="dark"
      className="h-38.5 rounded-2xl bg-dark-2 sm:max-lg:h-120.5 lg:rounded-3xl lg:bg-dark"
    />
  );
}
