/*
 * Puts the board together: the URL filters produce a query, the query loads the list, and
 * separately loaded counts label the stage tabs. The page then shows either a welcome for a board
 * that has never been narrowed and holds nothing, or the toolbar with the list. The header actions
 * depend on the catalog and on the user's permissions.
 */
import { PageStages } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { useShareCatalogLink } from '#core/catalog/useShareCatalogLink.ts';
import { paths } from '#core/navigation/paths.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import ClockCounterClockwise from '~icons/ph/clock-counter-clockwise';
import Lightning from '~icons/ph/lightning';
import ShareNetwork from '~icons/ph/share-network';
import { useOrderCounts } from '../api/orderCounts.ts';
import { useOrderList } from '../api/orders.ts';
import { BoardList } from './BoardList.tsx';
import { BoardToolbar } from './BoardToolbar.tsx';
import { BoardWelcome } from './BoardWelcome.tsx';
import { boardTabNames, boardTabs } from './boardTabs.ts';
import { useBoardFilters } from './useBoardFilters.tsx';

/** Shows the board: all orders in progress and open conditionals, each with its next step. */
export function OrdersPage() {
  const filters = useBoardFilters();
  const list = useOrderList(filters.query);
  // Counts are undefined until they load, so the tabs first appear without numbers.
  const { data: counts } = useOrderCounts();

  // Either permission is enough. Without both, an empty list does not bring up the welcome.
  const seesAll = usePermission(['orders.manage', 'sales.view_all'], 'any');
  // An empty result says nothing about the whole board once a search, a filter or a tab other than
  // "all" is active.
  const isNarrowed = filters.search !== '' || filters.isFiltered || filters.tab !== 'all';
  // Missing counts pass as "none" here, so the decision then rests on the loaded list alone.
  const hasNone = !counts || counts.active + counts.conditional === 0;
  // The "all" tab queries the orders view, so conditionals must be checked through the counts.
  // With a list total of 0, active 0 and conditional 2, the sum is 2 and the normal board stays.
  // Requiring isSuccess keeps the welcome from flashing while the list loads.
  const isNew = seesAll && !isNarrowed && list.isSuccess && list.data.total === 0 && hasNone;

  return (
    <PageScaffold
      title="Pedidos"
      width="xl"
      bleed
      actions={<BoardActions />}
      header={
        <PageStages
          aria-label="Etapas"
          value={filters.tab}
          onChange={filters.setTab}
          items={boardTabNames.map((name) => ({
            value: name,
            label: boardTabs[name].label,
            count: counts?.[boardTabs[name].count],
          }))}
        />
      }
    >
      {isNew ? (
        <BoardWelcome />
      ) : (
        <div className="grid grid-cols-1 gap-3 pt-3 lg:gap-4 lg:px-6 lg:py-4">
          <BoardToolbar filters={filters} total={list.data?.total} />
          <BoardList
            list={list}
            filters={filters}
            conditionals={counts?.conditional ?? 0}
            seesAll={seesAll}
          />
        </div>
      )}
    </PageScaffold>
  );
}

function BoardActions() {
  const navigate = useNavigate();
  // The catalog may be absent, and the share action needs one that is published.
  const { catalog } = useMe();
  const share = useShareCatalogLink();
  const seesCharges = usePermission(['payments.manage', 'orders.manage'], 'any');
  return (
    <>
      {catalog?.isPublished && (
        <HeaderAction label="Divulgar catálogo" icon={<ShareNetwork />} onClick={share} />
      )}
      {seesCharges && (
        <HeaderAction
          label="Cobranças online"
          icon={<Lightning />}
          onClick={() => navigate(paths.charges)}
        />
      )}
      <HeaderAction
        showLabel
        quiet
        label="Histórico de vendas"
        icon={<ClockCounterClockwise />}
        onClick={() => navigate(paths.salesHistory)}
      />
    </>
  );
}
