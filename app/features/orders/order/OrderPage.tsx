import { Card, Skeleton } from '@torvi/ui';
import { paths } from '#core/navigation/paths.ts';
import { useRecordId } from '#core/navigation/useRecordId.ts';
import { RecordPage } from '#core/page/RecordPage.tsx';
import { useOrder } from '../api/orders.ts';
import { OrderView } from './OrderView.tsx';

export function OrderPage() {
  const id = useRecordId();
  return (
    <RecordPage
      record={useOrder(id)}
      title="Pedido"
      titleWhileLoading="Carregando..."
      back={paths.orders}
      skeleton={<OrderSkeleton />}
      missing={{
        title: 'Pedido não encontrado',
        description: 'Ele pode ter sido removido ou o link está incorreto.',
      }}
      denied="Sem acesso a este pedido"
      failed="Não foi possível abrir o pedido"
    >
      {(order) => <OrderView key={order.id} order={order} />}
    </RecordPage>
  );
}

function OrderSkeleton() {
  return (
    <div
      role="status"
      aria-label="Carregando pedido"
      className="grid grid-cols-1 gap-3 max-lg:-m-1 lg:grid-cols-[minmax(0,1fr)_clamp(20rem,28vw,23.75rem)] lg:gap-5"
    >
      <div className="grid content-start gap-3 lg:gap-5">
        <Skeleton className="h-80 rounded-2xl" />
        <Card className="grid gap-4 p-5">
          {[1, 2, 3].map((row) => (
            <Skeleton key={row} className="h-14 rounded-xl" />
          ))}
        </Card>
      </div>
      <div className="grid content-start gap-3 lg:gap-5">
        <Skeleton className="h-40 rounded-2xl" />
        <Skeleton className="h-52 rounded-2xl" />
      </div>
    </div>
  );
}
