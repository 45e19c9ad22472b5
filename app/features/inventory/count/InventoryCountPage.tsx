/*
 * Guards the page of one stock count, loads the count and hands it to its view. The loading sits
 * in an inner component, so its hooks first run when the guard renders its children.
 */
import { Skeleton } from '@torvi/ui';
import { paths } from '#core/navigation/paths.ts';
import { useRecordId } from '#core/navigation/useRecordId.ts';
import { RecordPage } from '#core/page/RecordPage.tsx';
import { StockPageGuard } from '#core/page/StockPageGuard.tsx';
import { useCount } from '../api/count.ts';
import { CountView } from './CountView.tsx';

export function InventoryCountPage() {
  return (
    <StockPageGuard title="Contagem" perm="inventory.manage">
      <NamedCount />
    </StockPageGuard>
  );
}

/** Loads and shows the stock count whose id is in the URL. */
function NamedCount() {
  // The `key` gives each count its own `CountView`. Without it, going to another id could carry
  // over the filter and search text of the count before.
  return (
    <RecordPage
      record={useCount(useRecordId())}
      title="Contagem"
      back={paths.stockCounts}
      width="lg"
      skeleton={<CountSkeleton />}
      missing={{
        title: 'Contagem não encontrada',
        description: 'Ela pode ter sido excluída ou o endereço está incorreto.',
      }}
      failed="Não foi possível abrir a contagem"
      wayOut="Ver contagens"
    >
      {(count) => <CountView key={count.id} count={count} />}
    </RecordPage>
  );
}

function CountSkeleton() {
  return (
    <div role="status" aria-label="Carregando contagem" className="grid gap-4">
      <Skeleton className="h-32 rounded-2xl" />
      <Skeleton className="h-9 w-2/3 rounded-full" />
      <Skeleton className="h-110 rounded-2xl" />
    </div>
  );
}
