/*
 * Chooses between three screens: a notice for users without customers.manage, an empty form for a
 * new customer, and a form filled from the loaded record. A missing id in the route means a new
 * customer, whose name and phone can come from the query string. Both forms get their starting
 * values from customerToForm.
 */
import { EmptyState, IlloOpenBox, PageLoader } from '@torvi/ui';
import { useParams, useSearchParams } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useRecordId } from '#core/navigation/useRecordId.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { RecordPage } from '#core/page/RecordPage.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useCustomer } from '../api/customers.ts';
import { CustomerForm } from './CustomerForm.tsx';
import { customerToForm } from './customerForm.ts';

/** Opens the form for a new customer, or for the customer whose id is in the URL. */
export function CustomerFormPage() {
  const isNew = useParams()['id'] === undefined;
  const [params] = useSearchParams();
  // Runs for a new customer too, because hooks must be called in the same order on each render.
  // Its result is used only after the isNew branch.
  const customer = useCustomer(useRecordId());
  const mayManage = usePermission('customers.manage');
  const title = isNew ? 'Novo cliente' : 'Editar cliente';

  if (!mayManage) {
    return (
      <PageScaffold title={title} back>
        <EmptyState
          illustration={<IlloOpenBox />}
          title="Sem permissão"
          description="Peça ao responsável pela loja para liberar o cadastro de clientes para você."
        />
      </PageScaffold>
    );
  }
  if (isNew) {
    const prefill = { name: params.get('nome'), phone: params.get('telefone') };
    return <CustomerForm key="new" start={customerToForm(undefined, prefill)} />;
  }
  // The record's id is the form's key, so going from one customer to another mounts a fresh form
  // instead of keeping the values typed for the first.
  return (
    <RecordPage
      record={customer}
      title={title}
      back={paths.customers}
      width="lg"
      skeleton={<PageLoader />}
      missing={{ title: 'Cliente não encontrado', description: 'Ele pode ter sido excluído.' }}
      denied="Sem acesso a este cliente"
      failed="Não foi possível abrir o cliente"
    >
      {(record) => (
        <CustomerForm key={record.id} customer={record} start={customerToForm(record)} />
      )}
    </RecordPage>
  );
}
