import type { FinanceAccount } from '@torvi/contracts';
import { Eyebrow, Field, Notice, Select, Skeleton } from '@torvi/ui';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { useAccountList } from '../api/accounts.ts';
import { FinanceLayout } from '../shared/FinanceLayout.tsx';
import { StatementPanel } from './StatementPanel.tsx';

/** Checks what the bank says against the shop's books. */
export function ReconciliationPage() {
  const list = useAccountList();
  return (
    <FinanceLayout tab="conciliacao" actions={<PrivacyAction />}>
      {list.data ? (
        <Reconciliation accounts={list.data.accounts.filter(({ isActive }) => isActive)} />
      ) : list.isLoadingError ? (
        <LoadError error={list.error} onRetry={list.refetch} />
      ) : (
        <div role="status" aria-label="Carregando" className="grid gap-4">
          <Skeleton className="h-24 rounded-2xl" />
          <Skeleton className="h-16 rounded-2xl" />
          <Skeleton className="h-96 rounded-2xl" />
        </div>
      )}
    </FinanceLayout>
  );
}

function Reconciliation({ accounts }: { accounts: readonly FinanceAccount[] }) {
  const [params, change] = useQueryParams();
  const account =
    accounts.find(({ id }) => id === params.get('conta')) ??
    accounts.find(({ type }) => type !== 'cash') ??
    accounts[0];

  return (
    <div className="grid grid-cols-1 gap-5">
      <header className="flex flex-wrap items-end justify-between gap-4">
        <div className="max-w-130">
          <Eyebrow>Conciliação bancária</Eyebrow>
          <h2 className="text-heading font-semibold">
            O extrato do banco, <span className="text-primary-strong">conferido</span>
          </h2>
          <p className="mt-1 text-ink-2">
            Importe o arquivo do banco e case cada linha com o que já está no Torvi. Reimportar o
            mesmo período não duplica nada.
          </p>
        </div>
        {account && (
          <Field label="Conta do extrato" className="w-full sm:w-72">
            {(control) => (
              <Select
                {...control}
                value={account.id}
                onChange={({ target }) => change({ conta: target.value })}
              >
                {accounts.map(({ id, name }) => (
                  <option key={id} value={id}>
                    {name}
                  </option>
                ))}
              </Select>
            )}
          </Field>
        )}
      </header>
      <Notice tone="warning" title={'Não use "Lançar" para Pix e cartão de vendas'}>
        Eles já estão no Financeiro pelas vendas e seriam contados duas vezes. Para essas linhas,
        use "Conciliar" com a venda sugerida.
      </Notice>
      {account && <StatementPanel key={account.id} account={account} />}
    </div>
  );
}
