/*
 * Shows one account's statement lines in three tabs, next to the upload card and the list of
 * imports. `useLinesOf` holds a query for each line status and returns the lists of the current
 * tab plus the counts for all tabs; the panel uses the counts to fix the layout, and
 * `StatementLines` uses both for the tabs and rows. When a row asks to choose or create,
 * `StatementLines` remembers that line with its ignore function and opens a sheet. From the create
 * sheet, the user can move on to a transfer for the same line.
 */
import { countLabel, type FinanceAccount, type StatementLine } from '@torvi/contracts';
import {
  Button,
  Card,
  cx,
  EmptyState,
  ListSkeleton,
  lateSheet,
  PillTabs,
  Skeleton,
  Spoken,
} from '@torvi/ui';
import { useRef, useState } from 'react';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import { LoadMore } from '#core/page/LoadMore.tsx';
import { loadMorePropsOf } from '#core/query/usePagedQuery.ts';
import { usePermission } from '#core/session/usePermission.ts';
import Bank from '~icons/ph/bank';
import CheckCircle from '~icons/ph/check-circle';
import FileArrowUp from '~icons/ph/file-arrow-up';
import { useStatementLines } from '../api/statements.ts';
import { AccountIcon } from '../shared/AccountIcon.tsx';
import { StatementImportList } from './StatementImportList.tsx';
import { StatementLineRow } from './StatementLineRow.tsx';
import { StatementUploadCard } from './StatementUploadCard.tsx';

/**
 * The dynamic import keeps the sheet's code apart from the panel's own imports. The inner `await`
 * is there to pick the named export out of the loaded module. The next two sheets work the same
 * way.
 */
const MatchChooserSheet = lateSheet(
  async () => (await import('./MatchChooserSheet.tsx')).MatchChooserSheet,
);
const CreateFromLineSheet = lateSheet(
  async () => (await import('./CreateFromLineSheet.tsx')).CreateFromLineSheet,
);
const TransferSheet = lateSheet(
  async () => (await import('../transfers/TransferSheet.tsx')).TransferSheet,
);

/** Shows an account's bank statement lines by status, with the upload of new files. */
export function StatementPanel({ account }: { account: FinanceAccount }) {
  const canManage = usePermission('finance.manage');
  const [tab, setTab] = useSearchParamState('aba', 'pendentes', tabs);
  const { lists, counts } = useLinesOf(account.id, tab);
  const uploadCard = useRef<HTMLDivElement>(null);
  // On phones, the lines are above the upload if some were pending when the page opened. The order doesn't change
  // later, so that nothing moves while the user is working.
  const [linesLead, setLinesLead] = useState<boolean>();
  // The state is set during rendering, so React renders again at once with the right order and the
  // wrong one is never painted. The check for `undefined` makes this happen once; without it, each
  // render would set the state again. With 3 pending lines the lines lead, with 0 the upload does.
  if (linesLead === undefined) {
    // As long as there are no counts and no list has failed, only the skeleton is shown. After a
    // failed first load the page is rendered anyway, undecided and with the upload first, so that
    // the error and its retry button can appear. The order is then settled when counts arrive.
    if (counts) setLinesLead(counts.pending > 0);
    else if (lists.every(({ isLoadingError }) => !isLoadingError)) {
      return <Skeleton className="h-96 rounded-2xl" />;
    }
  }
  return (
    <div className="grid grid-cols-1 items-start gap-4 lg:grid-cols-12 lg:grid-rows-[auto_1fr]">
      {canManage && linesLead && (
        <Button
          size="sm"
          variant="soft"
          leftIcon={<FileArrowUp />}
          className="justify-self-start lg:hidden"
          onClick={() => uploadCard.current?.scrollIntoView()}
        >
          Importar extrato
        </Button>
      )}
      {canManage && (
        <div
          ref={uploadCard}
          className={cx('link-target lg:col-span-4', linesLead && 'max-lg:order-1')}
        >
          <StatementUploadCard account={account} />
        </div>
      )}
      <div className="min-w-0 lg:col-span-8 lg:col-start-5 lg:row-span-2 lg:row-start-1">
        <StatementLines
          account={account}
          canManage={canManage}
          tab={tab}
          onTabChange={setTab}
          lists={lists}
          counts={counts}
        />
      </div>
      <div className="max-lg:order-2 lg:col-span-4 lg:col-start-1">
        <StatementImportList accountId={account.id} canManage={canManage} />
      </div>
    </div>
  );
}

/**
 * `StatementPanel` uses this constant above its declaration. That works because the component runs
 * only after the whole module has been evaluated. `as const` keeps the exact texts, from which
 * `Tab` gets its three values.
 */
const tabs = ['pendentes', 'conciliadas', 'ignoradas'] as const;

type Tab = (typeof tabs)[number];

interface StatementLinesProps extends ReturnType<typeof useLinesOf> {
  account: FinanceAccount;
  canManage: boolean;
  tab: Tab;
  onTabChange: (tab: Tab) => void;
}

function StatementLines({
  account,
  canManage,
  tab,
  onTabChange,
  lists,
  counts,
}: StatementLinesProps) {
  // Kept apart from `sheet`, so closing a sheet doesn't remove the line. The sheets stay mounted
  // with their content and only their `open` changes.
  const [{ line, ignore }, setChosen] = useState<{ line?: StatementLine; ignore?: () => void }>({});
  // One value for all three sheets means that at most one is open. Going from 'create' to
  // 'transfer' just replaces the name and keeps the chosen line.
  const [sheet, setSheet] = useState<'choose' | 'create' | 'transfer' | null>(null);
  // Called with a sheet name, it returns the handler for the rows. The `ignore` it stores belongs
  // to the row that was clicked, so the request and the toast come from that row.
  const openSheet = (name: 'choose' | 'create') => (line: StatementLine, ignore: () => void) => {
    setChosen({ line, ignore });
    setSheet(name);
  };
  // It also serves as `onOpenChange` and takes no argument, so whatever change a sheet reports
  // closes it.
  const close = () => setSheet(null);
  const ignoreButton = (
    <Button
      variant="link"
      onClick={() => {
        close();
        ignore?.();
      }}
    >
      Ignorar linha
    </Button>
  );

  // Covers only a failed first load, where there is nothing to show. If a later reload fails, the
  // lines already loaded stay visible. In the tab with two lists, one failure replaces both, and
  // the retry asks for the failed list again.
  const failed = lists.find(({ isLoadingError }) => isLoadingError);
  // The tab with two lists waits for both. Otherwise the rows of the slower list would push
  // themselves between those already on screen.
  const isLoading = lists.some(({ data }) => !data);
  // `flatMap` builds a new array, so the sort doesn't change the cached pages. The newest day
  // comes first: '2025-03-20' goes before '2025-03-05'. For a single list the comparison gives 0,
  // and the stable sort keeps the server's order.
  const lines = lists
    .flatMap(({ data }) => data?.items ?? [])
    // The server has sorted each list. Only the tab with two lists needs sorting, to merge them.
    .sort((a, b) => (lists.length > 1 ? b.postedAt.localeCompare(a.postedAt) : 0));
  // Lists that are fully loaded drop out here. If only the matched lines have another page, the
  // button loads and reports on that list alone.
  const further = lists.map(loadMorePropsOf).filter(({ hasMore }) => hasMore);

  return (
    <Card>
      <Spoken>
        {counts && countLabel(counts.pending, 'linha a conciliar', 'linhas a conciliar')}
      </Spoken>
      <header className="grid gap-3 border-b border-line px-4 py-4 sm:px-5">
        <div className="flex items-center gap-2.5">
          <AccountIcon type={account.type} color={account.color} size="sm" />
          <h2 className="min-w-0 text-title font-semibold wrap-anywhere">
            Linhas do extrato · {account.name}
          </h2>
        </div>
        <PillTabs
          aria-label="Situação das linhas"
          value={tab}
          onChange={onTabChange}
          items={[
            { value: 'pendentes', label: 'A conciliar', count: counts?.pending },
            {
              value: 'conciliadas',
              label: 'Conciliadas',
              count: counts && counts.matched + counts.created,
            },
            { value: 'ignoradas', label: 'Ignoradas', count: counts?.ignored },
          ]}
        />
      </header>
      {failed ? (
        <LoadError flush error={failed.error} onRetry={failed.refetch} />
      ) : isLoading ? (
        <ListSkeleton rows={5} />
      ) : lines.length === 0 ? (
        <EmptyState
          compact
          icon={tab === 'pendentes' ? <Bank /> : <CheckCircle />}
          {...emptyTexts(tab, Boolean(counts && counts.matched + counts.created + counts.ignored))}
        />
      ) : (
        <ul className="divide-y divide-line">
          {lines.map((each) => (
            <StatementLineRow
              key={each.id}
              line={each}
              canManage={canManage}
              isBeingRead={lists.some(({ isFetching }) => isFetching)}
              onChoose={openSheet('choose')}
              onCreate={openSheet('create')}
            />
          ))}
        </ul>
      )}
      {!failed && further.length > 0 && (
        <LoadMore
          byButton
          label="Carregar mais linhas"
          hasMore
          loading={further.some(({ loading }) => loading)}
          error={further.find(({ error }) => error)?.error}
          onLoad={() => {
            // One click asks for the next page of each unfinished list. The new rows are then
            // merged by date, so some may appear above the end of the list.
            for (const { onLoad } of further) onLoad();
          }}
        />
      )}
      {line && (
        <>
          <MatchChooserSheet
            open={sheet === 'choose'}
            onOpenChange={close}
            line={line}
            ignoreButton={ignoreButton}
          />
          <CreateFromLineSheet
            open={sheet === 'create'}
            onOpenChange={close}
            line={line}
            onTransfer={() => setSheet('transfer')}
          />
          <TransferSheet
            open={sheet === 'transfer'}
            onOpenChange={close}
            start={{
              [line.amountCents < 0 ? 'fromAccountId' : 'toAccountId']: account.id,
              amountCents: Math.abs(line.amountCents),
              date: line.postedAt.slice(0, 10),
            }}
          />
        </>
      )}
    </Card>
  );
}

/** Loads the lines of the current tab. The counts for all tabs come from the latest response. */
function useLinesOf(accountId: string, tab: Tab) {
  // All four hooks run in every render, as React requires, and the last argument is true only for
  // the tab that is open. "Conciliadas" needs two of them, because matched and created lines are
  // separate statuses on the server.
  const pending = useStatementLines(accountId, 'pending', tab === 'pendentes');
  const matched = useStatementLines(accountId, 'matched', tab === 'conciliadas');
  const created = useStatementLines(accountId, 'created', tab === 'conciliadas');
  const ignored = useStatementLines(accountId, 'ignored', tab === 'ignoradas');
  // The array is made for this sort, newest data first. A query that has never loaded has the time
  // 0 and goes last, so right after a change of tab the counts still come from the lists loaded
  // before.
  const [latest] = [pending, matched, created, ignored].sort(
    (a, b) => b.dataUpdatedAt - a.dataUpdatedAt,
  );
  const lists = { pendentes: [pending], conciliadas: [matched, created], ignoradas: [ignored] };
  return { lists: lists[tab], counts: latest?.data?.pages.at(-1)?.counts };
}

/**
 * Only the pending tab needs `hasTreated`: no pending lines with 4 matched ones means the work is
 * done, while zero everywhere means that nothing has been imported. Counts that haven't arrived
 * are treated as zero.
 */
function emptyTexts(tab: Tab, hasTreated: boolean) {
  if (tab === 'conciliadas') return { title: 'Nenhuma linha conciliada' };
  if (tab === 'ignoradas') return { title: 'Nenhuma linha ignorada' };
  if (hasTreated) {
    return {
      title: 'Tudo conciliado',
      description: 'Cada linha do extrato já foi tratada. Importe o próximo período quando quiser.',
    };
  }
  return {
    title: 'Nenhuma linha para conciliar',
    description: 'Importe o extrato do banco (OFX ou CSV) para começar.',
  };
}
