import { formatOrderNumber, type OrderListItem, type OrderStatus } from '@torvi/contracts';
import { Button, Card, EmptyState, Skeleton, toast, useMediaQuery } from '@torvi/ui';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { useNow } from '#core/browser/useNow.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { ReadList } from '#core/page/ReadList.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import Receipt from '~icons/ph/receipt';
import { useSetOrderStatus } from '../api/orderActions.ts';
import { useHasSales, type useOrderList } from '../api/orders.ts';
import { statusActionLabels } from '../shared/statusActions.ts';
import { boardTabs } from './boardTabs.ts';
import { OrderCard } from './OrderCard.tsx';
import { OrderTableRow } from './OrderTableRow.tsx';
import { useBlockClicksAfterReorder } from './useBlockClicksAfterReorder.ts';
import type { BoardFilters } from './useBoardFilters.tsx';
import { useOrderActivity } from './useOrderActivity.ts';

interface BoardListProps {
  list: ReturnType<typeof useOrderList>;
  filters: BoardFilters;
  /** Number of open conditionals. */
  conditionals: number;
  /** True: the user sees all orders of the store. False: only the orders that this user created. */
  seesAll: boolean;
}

export function BoardList({ list, ...props }: BoardListProps) {
  const isWide = useMediaQuery('(min-width: 1360px)');
  // Called here and not in `Orders`, because `Orders` isn't rendered while the list is empty. The first new order would
  // then not be highlighted.
  const activity = useOrderActivity();
  return (
    <ReadList
      bleed
      list={list}
      what="os pedidos"
      skeleton={<BoardSkeleton isWide={isWide} />}
      empty={<NothingHere {...props} />}
      similarActions={<SearchSalesButton search={props.filters.search} />}
    >
      {(orders) => <Orders orders={orders} isWide={isWide} activity={activity} />}
    </ReadList>
  );
}

interface OrdersProps {
  orders: readonly OrderListItem[];
  isWide: boolean;
  activity: ReturnType<typeof useOrderActivity>;
}

function Orders({ orders, isWide, activity }: OrdersProps) {
  const now = useNow();
  const canManage = usePermission('orders.manage');
  const canSell = usePermission('sales.create');
  const { advance, advancingId } = useAdvance();
  const ignoreMissedTap = useBlockClicksAfterReorder(orders.map(({ id }) => id).join());

  const propsOf = (order: OrderListItem) => ({
    order,
    now,
    canManage,
    canSell,
    onAdvance: advance,
    advancing: order.id === advancingId,
    activity: activity.get(order.id),
  });

  if (!isWide) {
    return (
      <ul
        onClickCapture={ignoreMissedTap}
        className="grid grid-cols-1 border-t border-line md:grid-cols-2 md:gap-3 md:border-0 md:px-4 lg:px-0 xl:grid-cols-3"
      >
        {orders.map((order) => (
          <OrderCard key={order.id} {...propsOf(order)} />
        ))}
      </ul>
    );
  }
  return (
    <Card onClickCapture={ignoreMissedTap} className="overflow-clip">
      <table aria-label="Pedidos" className="w-full table-fixed">
        <thead className="text-caption text-ink-3">
          <tr className="text-left [&>th]:px-2 [&>th]:py-3 [&>th]:font-medium">
            <th className="w-26 pl-4!">Pedido</th>
            <th>Cliente e entrega</th>
            <th className="w-46">Pagamento</th>
            <th className="w-31">Situação</th>
            <th className="w-34 text-right">Total</th>
            <th className="w-54">
              <span className="sr-only">Ações</span>
            </th>
          </tr>
        </thead>
        <tbody>
          {orders.map((order) => (
            <OrderTableRow key={order.id} {...propsOf(order)} />
          ))}
        </tbody>
      </table>
    </Card>
  );
}

/** Changes the status of an order without leaving the list. */
function useAdvance() {
  const setStatus = useSetOrderStatus();
  const [advancingId, setAdvancingId] = useState<string | null>(null);

  function advance(order: OrderListItem, status: OrderStatus) {
    const { id, number } = order;
    if (id === advancingId || status === 'open' || status === 'canceled') return;
    setAdvancingId(id);
    setStatus.mutate(
      { order, status },
      {
        onSuccess: () =>
          toast.success(`${formatOrderNumber(number)}: ${statusActionLabels[status].done}`),
        onSettled: () => setAdvancingId((current) => (current === id ? null : current)),
      },
    );
  }
  return { advance, advancingId };
}

function NothingHere({ filters, conditionals, seesAll }: Omit<BoardListProps, 'list'>) {
  const { tab, search, isFiltered, setText, clear, setTab } = filters;
  const button = (label: string, onClick: () => void) => (
    <Button variant="outline" onClick={onClick}>
      {label}
    </Button>
  );

  if (search) {
    return (
      <EmptyState
        compact
        icon={<MagnifyingGlass />}
        title="Nenhum pedido encontrado"
        description="Confira o número, o nome da cliente ou do produto."
        actions={
          <>
            <SearchSalesButton search={search} />
            {button('Limpar busca', () => setText(''))}
          </>
        }
      />
    );
  }
  if (isFiltered) {
    return (
      <EmptyState
        compact
        icon={<MagnifyingGlass />}
        title="Nenhum pedido com esses filtros"
        description="Tire um dos filtros para ver mais pedidos."
        actions={button('Limpar filtros', clear)}
      />
    );
  }
  const seeAll = button('Ver todos os pedidos', () => setTab('all'));
  if (tab === 'conditional') {
    return (
      <EmptyState
        compact
        icon={<Receipt />}
        title="Nenhuma condicional aberta"
        description='Abra uma condicional no Vender, escolhendo a cliente e a opção "Condicional". Ela aparece aqui até você fechar.'
        actions={seeAll}
      />
    );
  }
  const seeConditionals =
    conditionals > 0 && button(`Ver condicionais (${conditionals})`, () => setTab('conditional'));
  const nothing = seesAll ? 'Nenhum pedido em andamento' : 'Nenhum pedido seu';
  return (
    <EmptyState
      compact
      icon={<Receipt />}
      title={tab === 'all' ? nothing : `Nenhum pedido em "${boardTabs[tab].label}"`}
      description={
        seesAll
          ? 'Quando algum pedido chegar nesta etapa, ele aparece aqui.'
          : 'Aqui aparecem só os pedidos que você registrou.'
      }
      actions={tab === 'all' ? seeConditionals : seeAll}
    />
  );
}

/** Continues the search in the sales history. Shown only if it finds something there. */
function SearchSalesButton({ search }: { search: string }) {
  const navigate = useNavigate();
  if (!useHasSales(search).data) return null;
  return (
    <Button onClick={() => navigate(withQuery(paths.salesHistory, { q: search }))}>
      Buscar nas vendas concluídas
    </Button>
  );
}

function BoardSkeleton({ isWide }: { isWide: boolean }) {
  const Block = isWide ? RowBlock : CardBlock;
  return (
    <div
      role="status"
      aria-label="Carregando pedidos"
      className={isWide ? 'divide-y divide-line' : 'grid grid-cols-1 md:grid-cols-2 xl:grid-cols-3'}
    >
      {Array.from({ length: isWide ? 8 : 6 }, (_, row) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the rows are all alike
        <Block key={row} />
      ))}
    </div>
  );
}

function RowBlock() {
  return (
    <div className="flex h-16 items-center gap-6 px-4">
      <Skeleton className="h-4 w-18" />
      <span className="grid grow gap-2">
        <Skeleton className="h-3.5 w-1/3" />
        <Skeleton className="h-3 w-1/2" />
      </span>
      <Skeleton className="h-9 w-38 rounded-xl" />
    </div>
  );
}

function CardBlock() {
  return (
    <div className="grid h-43 content-between border-b border-line p-4">
      <span className="flex items-center justify-between">
        <Skeleton className="h-4 w-2/5" />
        <Skeleton className="h-5 w-20" />
      </span>
      <Skeleton className="h-3 w-3/5" />
      <Skeleton className="h-6 w-20 rounded-full" />
      <span className="flex items-center justify-between">
        <Skeleton className="h-3 w-24" />
        <Skeleton className="h-11 w-36 rounded-xl" />
      </span>
    </div>
  );
}
