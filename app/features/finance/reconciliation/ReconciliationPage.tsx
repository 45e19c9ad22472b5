/*
 * Loads the accounts, leaves out the inactive ones and shows the statement panel of one of the
 * rest. The URL's `conta` holds the choice: the select rewrites it, and the account is looked up
 * again on the next render. With no active account, the select and the panel disappear, while the
 * introduction and the warning stay.
 */
import type { FinanceAccount } from '@torvi/contracts';
import { Highlight, Notice, SelectField, Skeleton } from '@torvi/ui';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import { PageIntro } from '#core/page/PageIntro.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { ReadRecord } from '#core/page/ReadRecord.tsx';
import { useAccountList } from '../api/accounts.ts';
import { FinanceLayout } from '../shared/FinanceLayout.tsx';
import { StatementPanel } from './StatementPanel.tsx';

const ReconciliationSkeleton = () => (
  <div role="status" aria-label="Carregando" className="grid gap-4">
    <Skeleton className="h-24 rounded-2xl" />
    <Skeleton className="h-16 rounded-2xl" />
    <Skeleton className="h-96 rounded-2xl" />
  </div>
);

/** Matches imported bank statements with the store's entries and sales. */
export function ReconciliationPage() {
  return (
    <FinanceLayout tab="conciliacao" actions={<PrivacyAction />}>
      <ReadRecord read={useAccountList()} skeleton={<ReconciliationSkeleton />}>
        {({ accounts }) => (
          <Reconciliation accounts={accounts.filter(({ isActive }) => isActive)} />
        )}
      </ReadRecord>
    </FinanceLayout>
  );
}

/**
 * A component of its own because it needs the loaded accounts. It expects the inactive ones to be
 * filtered out already.
 */
function Reconciliation({ accounts }: { accounts: readonly FinanceAccount[] }) {
  const [params, change] = useQueryParams();
  // Tries the account in the URL, then the first that isn't cash, then the first of all. An
  // unknown or inactive id simply isn't found: with a cash account followed by a bank account, it
  // leads to the bank account. Cash is chosen by default only if there is nothing else, and an
  // empty list gives undefined. The fallback isn't written to the URL.
  const account =
    accounts.find(({ id }) => id === params.get('conta')) ??
    accounts.find(({ type }) => type !== 'cash') ??
    accounts[0];

  // The key on the panel mounts it anew for another account, so state kept for one account doesn't
  // carry over to the next.
  return (
    <div className="grid grid-cols-1 gap-5">
      <PageIntro
        eyebrow="Conciliação bancária"
        title={
          <>
            O extrato do banco, <Highlight>conferido</Highlight>
          </>
        }
        description="Importe o arquivo do banco e case cada linha com o que já está no Torvi. Reimportar o mesmo período não duplica nada."
      >
        {account && (
          <SelectField
            label="Conta do extrato"
            className="w-full sm:w-72"
            value={account.id}
            onChange={({ target }) => change({ conta: target.value })}
          >
            {accounts.map(({ id, name }) => (
              <option key={id} value={id}>
                {name}
              </option>
            ))}
          </SelectField>
        )}
      </PageIntro>
      <Notice tone="warning" title={'Não use "Lançar" para Pix e cartão de vendas feitas no Torvi'}>
        Esse dinheiro já entrou em Finanças com a venda e contaria duas vezes. Para essas linhas,
        use "Conciliar" com a venda sugerida. Se são vendas de antes do Torvi, use "Lançar".
      </Notice>
      {account && <StatementPanel key={account.id} account={account} />}
    </div>
  );
}
