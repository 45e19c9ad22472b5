/*
 * Chooses between an empty editor and one filled from a stored purchase, by whether the route
 * carries an id. The guard surrounds both branches, so both need the same permission. For a stored
 * purchase, RecordPage gets the query result together with the skeleton and the texts for the
 * other states, and the editor is built from the record it hands back.
 */
import { Skeleton } from '@torvi/ui';
import { useParams } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useRecordId } from '#core/navigation/useRecordId.ts';
import { RecordPage } from '#core/page/RecordPage.tsx';
import { StockPageGuard } from '#core/page/StockPageGuard.tsx';
import { usePurchase } from '../api/purchases.ts';
import { PurchaseEditor } from './PurchaseEditor.tsx';

export function PurchaseEditorPage() {
  const isNew = useParams()['id'] === undefined;
  return (
    <StockPageGuard title={isNew ? 'Nova compra' : 'Compra'} perm="purchases.manage">
      {isNew ? <PurchaseEditor /> : <SavedPurchase />}
    </StockPageGuard>
  );
}

/**
 * Kept apart from the page because its hooks need the id from the route, and hooks can't be called
 * conditionally. The key on the editor gives each purchase a fresh instance, so that form state
 * isn't carried from one to another.
 */
function SavedPurchase() {
  return (
    <RecordPage
      record={usePurchase(useRecordId())}
      title="Compra"
      back={paths.purchases}
      skeleton={<PurchaseEditorSkeleton />}
      missing={{
        title: 'Compra não encontrada',
        description: 'Ela pode ter sido excluída ou o endereço está incorreto.',
      }}
      failed="Não foi possível abrir a compra"
      wayOut="Ver compras"
    >
      {(purchase) => <PurchaseEditor key={purchase.id} purchase={purchase} />}
    </RecordPage>
  );
}

function PurchaseEditorSkeleton() {
  return (
    <div
      role="status"
      aria-label="Carregando compra"
      className="grid grid-cols-1 items-start gap-3 lg:gap-5 xl:grid-cols-[minmax(0,1fr)_21.25rem]"
    >
      <div className="grid gap-3 lg:gap-5">
        <Skeleton className="h-64 rounded-2xl" />
        <Skeleton className="h-96 rounded-2xl" />
      </div>
      <Skeleton className="h-128 rounded-2xl" />
    </div>
  );
}
