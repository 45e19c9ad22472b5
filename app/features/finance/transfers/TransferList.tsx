/*
 * Shows the transfers between accounts 30 at a time, grouped by day and optionally limited to one
 * account. The selected account and the page are local state and go straight into the query, so a
 * change to either asks for another list. `ReadList` gets the query result along with the loading,
 * empty and filled views. The presence of `onAdd` stands for the permission to manage: it shows
 * the button in the empty view and lets the rows offer deletion.
 */
import { groupedBy } from '@torvi/contracts';
import { Button, Card, EmptyState, ListSkeleton, Notice, Select } from '@torvi/ui';
import { useState } from 'react';
import { ReadList } from '#core/page/ReadList.tsx';
import Wallet from '~icons/ph/wallet';
import { useAccountList } from '../api/accounts.ts';
import { useTransferList } from '../api/transfers.ts';
import { DayGroup } from '../shared/DayGroup.tsx';
import { PageButtons, pageCountOf } from '../shared/PageButtons.tsx';
import { TransferRow } from './TransferRow.tsx';

interface TransferListProps {
  /** Undefined: the member has no permission to add transfers. */
  onAdd: (() => void) | undefined;
}

export function TransferList({ onAdd }: TransferListProps) {
  // The empty string means all accounts. It is falsy, so the spread below adds no `accountId` to
  // the query.
  const [accountId, setAccountId] = useState('');
  const [page, setPage] = useState(1);
  const list = useTransferList({ page, pageSize: 30, ...(accountId && { accountId }) });
  // Archived accounts are included so that their past transfers can still be filtered.
  const accounts = useAccountList({ includeArchived: true }).data?.accounts ?? [];

  // Deleting the only transfer on the last page removes that page, so the one before it is shown.
  const lastPage = list.data && !list.isPlaceholderData ? pageCountOf(list.data) : page;
  // Setting state during render makes React render again at once with the corrected page. It
  // cannot loop, because the next pass has `page` equal to `lastPage`. For example, when page 2
  // held just the 31st transfer and it is deleted, the page count falls to 1 and page 1 is
  // requested. While data is absent or a placeholder, `lastPage` equals `page` and nothing moves.
  if (page > lastPage) setPage(lastPage);

  return (
    <>
      <Notice icon={<Wallet />}>
        Transferência não é receita nem despesa: fica fora do DRE, do "entrou e saiu" e dos totais
        dos lançamentos. Levou a sangria do caixa ao banco? Registre aqui.
      </Notice>
      <Select
        aria-label="Filtrar por conta"
        className="sm:max-w-72"
        value={accountId}
        onChange={({ target }) => {
          setAccountId(target.value);
          // The old page number may not exist for the new account. React applies both updates in
          // one render, so the new account is not requested with the old page.
          setPage(1);
        }}
      >
        <option value="">Todas as contas</option>
        {accounts.map(({ id, name }) => (
          <option key={id} value={id}>
            {name}
          </option>
        ))}
      </Select>
      <ReadList
        list={list}
        what="as transferências"
        skeleton={<ListSkeleton rows={5} />}
        empty={
          <EmptyState
            icon={<Wallet />}
            title={accountId ? 'Nenhuma transferência nesta conta' : 'Nenhuma transferência ainda'}
            description="Quando o dinheiro muda de conta (caixa para o banco, carteira para a conta corrente), registre uma transferência para os saldos baterem."
            // Hidden on phones, where the page has this button at the bottom.
            actions={
              onAdd && (
                <Button className="max-lg:hidden" onClick={onAdd}>
                  Nova transferência
                </Button>
              )
            }
          />
        }
      >
        {(transfers) => (
          <Card className="[&>section:first-child>div]:border-t-0">
            {[...groupedBy(transfers, ({ date }) => date)].map(([day, ofDay]) => (
              <DayGroup key={day} day={day}>
                {ofDay.map((transfer) => (
                  <TransferRow key={transfer.id} transfer={transfer} canDelete={!!onAdd} />
                ))}
              </DayGroup>
            ))}
            {list.data && (
              <PageButtons
                list={list.data}
                onChange={setPage}
                previous="Mais recentes"
                next="Mais antigas"
              />
            )}
          </Card>
        )}
      </ReadList>
    </>
  );
}
