/*
 * Puts the purchase list together: the filters produce a query, the query produces the list, and
 * both go down to the tabs, the toolbar and the results. The tabs choose the status, while search,
 * supplier and period belong to the toolbar. A company without purchases gets an introduction in
 * place of all three. The page therefore has to tell "nothing exists" from "nothing matches".
 */
import { type PurchaseListTotals, purchaseStatuses, sumOf } from '@torvi/contracts';
import { Button, EmptyState, IlloBoxes, PageStages } from '@torvi/ui';
import { Link, useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { StockPageGuard } from '#core/page/StockPageGuard.tsx';
import { purchaseStatusMeta } from '#core/stock/statuses.tsx';
import FileText from '~icons/ph/file-text';
import Plus from '~icons/ph/plus-bold';
import { usePurchaseList } from '../api/purchases.ts';
import { FoundPurchases } from './FoundPurchases.tsx';
import { PurchaseToolbar } from './PurchaseToolbar.tsx';
import { type PurchaseFilterState, usePurchaseFilters } from './usePurchaseFilters.ts';

/**
 * The hooks are in `Purchases`, not here, so no list is requested unless the guard renders its
 * content.
 */
export function PurchasesPage() {
  return (
    <StockPageGuard title="Compras" perm="purchases.manage">
      <Purchases />
    </StockPageGuard>
  );
}

function Purchases() {
  const filters = usePurchaseFilters();
  const list = usePurchaseList(filters.query);
  // Undefined until the first page has arrived.
  const totals = list.data?.pages[0]?.totals;
  // The status is checked separately, because `filters.count` covers only supplier and period.
  const isNarrowed = filters.search !== '' || filters.count > 0 || filters.status !== undefined;
  // While the totals are unknown this isn't true, so the normal page shows during loading.
  // Placeholder data is excluded because it can belong to the previous query: after a search
  // without results is cleared, its zeros could otherwise bring up the introduction for a moment.
  const isNew = totals && countAll(totals) === 0 && !isNarrowed && !list.isPlaceholderData;

  return (
    <PageScaffold
      title="Compras"
      width="xl"
      bleed
      actions={<PurchaseActions />}
      header={!isNew && <StatusTabs filters={filters} totals={totals} />}
    >
      {isNew ? (
        <NoPurchasesYet />
      ) : (
        <div className="grid grid-cols-1 gap-3 pt-3 lg:gap-4 lg:px-6 lg:py-4">
          <PurchaseToolbar filters={filters} />
          <FoundPurchases list={list} filters={filters} isNarrowed={isNarrowed} />
        </div>
      )}
    </PageScaffold>
  );
}

/**
 * Adds the counts of the statuses: 2 in one and 3 in another give 5. The introduction depends on
 * this sum and not on `totals.count`, the figure in the summary, which leaves out cancelled
 * purchases when no status is chosen.
 */
const countAll = ({ byStatus }: PurchaseListTotals) =>
  sumOf(Object.values(byStatus), ({ count }) => count);

function PurchaseActions() {
  const navigate = useNavigate();
  return (
    <>
      <HeaderAction
        showLabel
        quiet
        label="Importar NF-e"
        icon={<FileText />}
        onClick={() => navigate(paths.purchaseImport)}
      />
      <HeaderAction
        showLabel
        label="Nova compra"
        icon={<Plus />}
        onClick={() => navigate(paths.newPurchase)}
      />
    </>
  );
}

interface StatusTabsProps {
  filters: PurchaseFilterState;
  /**
   * While undefined, the tabs are shown without counts.
   */
  totals: PurchaseListTotals | undefined;
}

/**
 * A tab needs a value, so "no status" is represented by `all` here. It is turned back into `null`
 * before it reaches the filters, which know no such status.
 */
function StatusTabs({ filters, totals }: StatusTabsProps) {
  return (
    <PageStages
      aria-label="Situação"
      value={filters.status ?? 'all'}
      onChange={(tab) => filters.setStatus(tab === 'all' ? null : tab)}
      items={[
        { value: 'all', label: 'Todas', count: totals && countAll(totals) },
        ...purchaseStatuses.map((status) => ({
          value: status,
          label: purchaseStatusMeta[status].plural,
          count: totals?.byStatus[status].count,
        })),
      ]}
    />
  );
}

function NoPurchasesYet() {
  return (
    <EmptyState
      illustration={<IlloBoxes />}
      title="Registre a sua primeira compra"
      description="Lance a nota do fornecedor (ou importe o XML da NF-e), digite a grade de cada modelo e receba a mercadoria. O estoque e o custo médio se ajustam sozinhos."
      actions={
        <>
          <Button asChild size="lg">
            <Link to={paths.newPurchase}>
              <Plus />
              Nova compra
            </Link>
          </Button>
          <Button asChild size="lg" variant="outline">
            <Link to={paths.purchaseImport}>Importar XML da NF-e</Link>
          </Button>
        </>
      }
    />
  );
}
