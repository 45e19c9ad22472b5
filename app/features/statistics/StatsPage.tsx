import { type StockWindow, stockWindows } from '@torvi/contracts';
import {
  BottomBar,
  BottomSpacer,
  buttonClasses,
  lateSheet,
  PagePills,
  ReportSkeleton,
  useIsDesktop,
} from '@torvi/ui';
import { useState } from 'react';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import { NoAccess } from '#core/page/NoAccess.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { PeriodFilter } from '#core/period/PeriodFilter.tsx';
import { usePeriodParam } from '#core/period/usePeriodParam.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { ExportButton } from '#features/finance/shared/ExportButton.tsx';
import Plus from '~icons/ph/plus-bold';
import { useDashboardSummary } from './api/reports.ts';
import { CashSection } from './cash/CashSection.tsx';
import { CustomersSection } from './customers/CustomersSection.tsx';
import { StatsOnboarding } from './onboarding/StatsOnboarding.tsx';
import { ProductsSection } from './products/ProductsSection.tsx';
import { SalesSection } from './sales/SalesSection.tsx';
import { type StatsSection, statsSections } from './sections.ts';
import { SellersSection } from './sellers/SellersSection.tsx';
import { StockSection } from './stock/StockSection.tsx';

const ExportSheet = lateSheet(
  async () => (await import('#features/finance/shared/ExportSheet.tsx')).ExportSheet,
);

export function StatsPage() {
  return usePermission('reports.view') ? (
    <StatsView />
  ) : (
    <NoAccess
      title="Estatísticas"
      notice="Você não tem acesso às estatísticas"
      advice="Peça ao responsável pela loja para liberar a permissão “Ver estatísticas”."
      leadsHome
    />
  );
}

function StatsView() {
  const seesMoney = usePermission('finance.view');
  const { data, error, refetch } = useDashboardSummary();
  const { timezone } = useMe().company;
  const [period, setPeriod] = usePeriodParam('30d');
  const [wanted, setSection] = useSearchParamState<StatsSection>(
    'secao',
    'vendas',
    statsSections.map(({ value }) => value),
  );
  const [days, setDays] = useSearchParamState<StockWindow>('janela', '60', stockWindows);
  const [isExporting, setExporting] = useState(false);
  const offered = statsSections.filter(({ value }) => value !== 'caixa' || seesMoney);
  const section = offered.find(({ value }) => value === wanted) ?? statsSections[0];
  const isNewShop = data?.hasSales === false;

  return (
    <PageScaffold
      title="Estatísticas"
      width="xl"
      actions={
        <>
          <PrivacyAction />
          {!isNewShop && <ExportButton onOpen={() => setExporting(true)} />}
        </>
      }
      header={
        !isNewShop && (
          <PagePills
            aria-label="Seções das estatísticas"
            value={section.value}
            onChange={setSection}
            items={offered}
          />
        )
      }
    >
      {isNewShop ? (
        <NoSales />
      ) : (
        <div className="grid grid-cols-1 gap-4">
          {section.value !== 'estoque' && (
            <PeriodFilter
              value={period}
              onChange={setPeriod}
              tz={timezone}
              className="justify-self-start"
            />
          )}
          {!data && (error ? <LoadError error={error} onRetry={refetch} /> : <ReportSkeleton />)}
          {data && (
            <>
              {section.value === 'vendas' && <SalesSection period={period} tz={timezone} />}
              {section.value === 'clientes' && <CustomersSection period={period} />}
              {section.value === 'vendedores' && <SellersSection period={period} />}
              {section.value === 'produtos' && <ProductsSection period={period} />}
              {section.value === 'estoque' && (
                <StockSection days={days} onDaysChange={setDays} isCounted={data.stockConfigured} />
              )}
              {section.value === 'caixa' && <CashSection period={period} />}
            </>
          )}
        </div>
      )}
      <ExportSheet
        open={isExporting}
        onOpenChange={setExporting}
        period={period}
        defaultType={section.report}
      />
    </PageScaffold>
  );
}

function NoSales() {
  const canSell = usePermission('sales.create');
  const isDesktop = useIsDesktop();
  if (!canSell) return <StatsOnboarding />;

  const addSale = (
    <Link to={paths.sell} className={buttonClasses(isDesktop ? {} : { size: 'lg', block: true })}>
      <Plus aria-hidden="true" /> Adicionar venda
    </Link>
  );
  if (isDesktop) return <StatsOnboarding action={addSale} />;
  return (
    <>
      <StatsOnboarding />
      <BottomSpacer />
      <BottomBar>{addSale}</BottomBar>
    </>
  );
}
