import { lateScreen, PagePills } from '@torvi/ui';
import { useEffect, useRef } from 'react';
import { scrollToPlace } from '#core/browser/scrollToPlace.ts';
import { whenIdle } from '#core/browser/whenIdle.ts';
import { NoAccess } from '#core/page/NoAccess.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { TabSkeleton } from './shared/TabSkeleton.tsx';
import { type IntelligenceTab, intelligenceTabs } from './tabs.ts';
import { useIntelligenceParams } from './useIntelligenceParams.ts';

const tabs = {
  visao: lateScreen(
    async () => (await import('./overview/OverviewTab.tsx')).OverviewTab,
    <TabSkeleton chart />,
  ),
  matriz: lateScreen(
    async () => (await import('./matrix/MatrixTab.tsx')).MatrixTab,
    <TabSkeleton chart />,
  ),
  ranking: lateScreen(
    async () => (await import('./ranking/RankingTab.tsx')).RankingTab,
    <TabSkeleton />,
  ),
  juntos: lateScreen(async () => (await import('./pairs/PairsTab.tsx')).PairsTab, <TabSkeleton />),
  estoque: lateScreen(async () => (await import('./stock/StockTab.tsx')).StockTab, <TabSkeleton />),
  grade: lateScreen(
    async () => (await import('./grid/GridTab.tsx')).GridTab,
    <TabSkeleton chart />,
  ),
} satisfies Record<IntelligenceTab, unknown>;

/** Shows analyses of the shop's products and sales, one on each tab. */
export function IntelligencePage() {
  return usePermission('intelligence.view') ? (
    <IntelligenceTabs />
  ) : (
    <NoAccess
      title="Inteligência"
      notice="Você não tem acesso à inteligência"
      advice="Peça ao responsável pela loja para liberar a permissão “Ver inteligência”."
      leadsHome
    />
  );
}

function IntelligenceTabs() {
  const { tab, setTab } = useIntelligenceParams();
  const Tab = tabs[tab];

  const lastTab = useRef(tab);
  useEffect(() => {
    if (lastTab.current !== tab) scrollToPlace(0);
    lastTab.current = tab;
  }, [tab]);
  // Loads the code of all tabs while the browser is idle, so that they open at once.
  useEffect(
    () => whenIdle(() => Object.values(tabs).forEach(({ load }) => void load().catch(() => {}))),
    [],
  );

  return (
    <PageScaffold
      title="Inteligência"
      width="xl"
      actions={<PrivacyAction />}
      header={
        <PagePills aria-label="Análises" value={tab} onChange={setTab} items={intelligenceTabs} />
      }
    >
      <Tab />
    </PageScaffold>
  );
}
