/*
 * Wraps a finance page in the common page scaffold, with the section tabs as its header.
 */
import { PageScaffold, type PageScaffoldProps } from '#core/page/PageScaffold.tsx';
import { FinanceTabBar } from './FinanceTabBar.tsx';
import { type FinanceTab, financeTabs } from './financeTabs.ts';

export interface FinanceLayoutProps extends Omit<PageScaffoldProps, 'title' | 'header'> {
  tab: FinanceTab;
  title?: string | undefined;
}

/**
 * Pages may override the width, which comes before the spread. The window title is the label of
 * the tab, even if `title` differs.
 */
export function FinanceLayout({ tab, title = 'Finanças', ...page }: FinanceLayoutProps) {
  const section = financeTabs.find(({ value }) => value === tab);
  return (
    <PageScaffold
      width="xl"
      {...page}
      title={title}
      windowTitle={section?.label}
      header={<FinanceTabBar value={tab} />}
    />
  );
}
