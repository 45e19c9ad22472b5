/*
 * Fetches the customer's orders and passes the query to ReadList, which gets a skeleton, an empty
 * state and a function that renders the rows. The same flag from useMayHaveHiddenSales changes
 * both the empty state and the note above the rows, so the two can't contradict each other. The
 * button for a new sale depends on its own permission.
 */
import { type Customer, firstName } from '@torvi/contracts';
import { Button, EmptyState, IlloChecklist, ListSkeleton } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { ReadList } from '#core/page/ReadList.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useCustomerOrders } from '../api/customers.ts';
import { CustomerOrderRow } from './CustomerOrderRow.tsx';
import { useMayHaveHiddenSales } from './useMayHaveHiddenSales.ts';

/** Lists the customer's purchases. Members without permission to see all sales see only the sales that they created. */
export function OrdersTab({ customer }: { customer: Customer }) {
  const navigate = useNavigate();
  const canSell = usePermission('sales.create');
  // True only if the customer has orders at all. With ordersCount 3 and an empty list, the text
  // says that colleagues made the sales; with ordersCount 0, it says that there are no purchases
  // yet.
  const isOwnOnly = useMayHaveHiddenSales(customer);
  return (
    <ReadList
      flush
      list={useCustomerOrders(customer.id)}
      what="as compras"
      skeleton={<ListSkeleton rows={4} avatar={false} />}
      empty={
        <EmptyState
          compact
          illustration={<IlloChecklist />}
          title={isOwnOnly ? 'Nenhuma venda sua' : 'Nenhuma compra ainda'}
          description={
            isOwnOnly
              ? `${firstName(customer.name)} já comprou com outra pessoa da equipe. Aqui aparecem só as vendas que você fez.`
              : `Quando ${firstName(customer.name)} comprar, as vendas aparecem aqui com data, itens e valor.`
          }
          actions={canSell && <Button onClick={() => navigate(paths.sell)}>Registrar venda</Button>}
        />
      }
    >
      {(orders) => (
        <>
          {isOwnOnly && (
            <p className="px-4 pt-3 text-caption text-ink-3 sm:px-5">Só as suas vendas</p>
          )}
          <ul className="divide-y divide-line">
            {orders.map((order) => (
              <CustomerOrderRow key={order.id} order={order} />
            ))}
          </ul>
        </>
      )}
    </ReadList>
  );
}
