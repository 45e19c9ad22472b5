import type { ReactNode } from 'react';
import { useScrollToHash } from '#core/browser/useScrollToHash.ts';
import { useScrollToTopOnNavigate } from '#core/browser/useScrollToTopOnNavigate.ts';
import { paths } from '#core/navigation/paths.ts';
import { PageScaffold, type PageScaffoldProps } from '#core/page/PageScaffold.tsx';

interface SettingsPageLayoutProps extends PageScaffoldProps {
  /** Text that says what the page is for, in a sentence or two. */
  description?: ReactNode;
}

/** Shows the frame of a settings page that has nothing to save. For pages with a form, use `SettingsScaffold`. */
export function SettingsPageLayout({ description, children, ...page }: SettingsPageLayoutProps) {
  useScrollToTopOnNavigate();
  useScrollToHash();
  return (
    <PageScaffold back={paths.settings} width="md" {...page}>
      <div className="grid grid-cols-1 gap-4">
        {description && <p className="text-pretty text-ink-2">{description}</p>}
        {children}
      </div>
    </PageScaffold>
  );
}
