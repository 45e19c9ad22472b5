/*
 * Fetches the customer whose id useRecordId gives and lets RecordPage choose between the skeleton,
 * the texts for a missing, denied or failed record, and the loaded page. CustomerView is rendered
 * only through the function child, so it can rely on having a customer. Its key is the customer's
 * id: moving to another customer mounts a fresh view, and an open entry sheet doesn't carry over.
 */
import { Skeleton } from '@torvi/ui';
import { paths } from '#core/navigation/paths.ts';
import { useRecordId } from '#core/navigation/useRecordId.ts';
import { RecordPage } from '#core/page/RecordPage.tsx';
import { useCustomer } from '../api/customers.ts';
import { CustomerView } from './CustomerView.tsx';

export function CustomerPage() {
  return (
    <RecordPage
      record={useCustomer(useRecordId())}
      title="Cliente"
      titleWhileLoading="Carregando..."
      back={paths.customers}
      skeleton={<CustomerSkeleton />}
      missing={{ title: 'Cliente não encontrado', description: 'Ele pode ter sido excluído.' }}
      denied="Sem acesso a este cliente"
      failed="Não foi possível abrir o cliente"
    >
      {(customer) => <CustomerView key={customer.id} customer={customer} />}
    </RecordPage>
  );
}

/**
 * The 21rem first column repeats the wide layout of CustomerView, so less shifts when the customer
 * arrives.
 */
function CustomerSkeleton() {
  return (
    <div
      role="status"
      aria-label="Carregando cliente"
      className="grid grid-cols-1 gap-4 lg:grid-cols-[21rem_minmax(0,1fr)]"
    >
      <div className="grid content-start gap-3">
        <Skeleton className="h-62 rounded-2xl" />
        <Skeleton className="h-46 rounded-3xl" />
      </div>
      <Skeleton className="h-110 rounded-2xl" />
    </div>
  );
}
