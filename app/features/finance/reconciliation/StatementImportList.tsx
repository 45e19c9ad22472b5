/*
 * Lists the statement files imported into one account, a few at first and the rest on request. The
 * heading, the rows and the button that expands the list share one read, so their numbers agree.
 * With canManage, a row can delete its import after a confirmation. No row is taken out by hand:
 * it goes once the list's data no longer contains it.
 */
import {
  countLabel,
  formatDateTime,
  formatDayMonth,
  formatInteger,
  joined,
  type StatementImport,
} from '@torvi/contracts';
import { Button, Card, IconButton, ListSkeleton, toast, useConfirm } from '@torvi/ui';
import { useState } from 'react';
import { ReadList } from '#core/page/ReadList.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import FileText from '~icons/ph/file-text';
import Trash from '~icons/ph/trash';
import { useStatementImports, useStatementMutations } from '../api/statements.ts';

const shownAtFirst = 3;

interface StatementImportListProps {
  accountId: string;
  canManage: boolean;
}

export function StatementImportList({ accountId, canManage }: StatementImportListProps) {
  const list = useStatementImports(accountId);
  const [showsAll, setShowsAll] = useState(false);
  // Zero while loading as well as for an empty list. The heading therefore checks list.data before
  // it says that there are no files.
  const count = list.data?.length ?? 0;
  // The empty state is null because the heading already says that there are no files. Once
  // expanded, the slice ends at count and so covers the whole list.
  return (
    <Card>
      <header className="px-4 pt-4 pb-3 sm:px-5">
        <h2 className="text-title font-semibold">Extratos importados</h2>
        {list.data && (
          <p className="text-label text-ink-2">
            {count === 0
              ? 'Nenhum arquivo ainda'
              : `${countLabel(count, 'arquivo', 'arquivos')} nesta conta`}
          </p>
        )}
      </header>
      <ReadList
        flush
        list={list}
        what="os extratos"
        skeleton={<ListSkeleton rows={2} />}
        empty={null}
      >
        {(imports) => (
          <ul className="divide-y divide-line border-t border-line">
            {imports.slice(0, showsAll ? count : shownAtFirst).map((each) => (
              <ImportRow key={each.id} statement={each} canDelete={canManage} />
            ))}
          </ul>
        )}
      </ReadList>
      {count > shownAtFirst && (
        <div className="border-t border-line p-2 text-center">
          <Button
            variant="ghost"
            size="sm"
            aria-expanded={showsAll}
            onClick={() => setShowsAll(!showsAll)}
          >
            {showsAll ? 'Mostrar menos' : `Ver todos (${count})`}
          </Button>
        </div>
      )}
    </Card>
  );
}

interface ImportRowProps {
  statement: StatementImport;
  canDelete: boolean;
}

function ImportRow({ statement, canDelete }: ImportRowProps) {
  const { id, fileName, periodStart, periodEnd, linesCount, pendingCount, createdAt } = statement;
  // The import time is shown in the company's time zone, so it reads the same on devices set to
  // another one.
  const { timezone } = useMe().company;
  const confirm = useConfirm();
  const { removeImport } = useStatementMutations();
  // The period needs both dates; if either is missing, the first item is a falsy value instead of
  // a text. A pendingCount of 2 reads "2 a conciliar", and 0 reads "tudo tratado".
  const facts = [
    periodStart && periodEnd && `${formatDayMonth(periodStart)} a ${formatDayMonth(periodEnd)}`,
    countLabel(linesCount, 'linha', 'linhas'),
    pendingCount > 0 ? `${formatInteger(pendingCount)} a conciliar` : 'tudo tratado',
  ];

  // Waits for the user's answer before anything is sent; declining ends here without a request.
  async function askToDelete() {
    const isConfirmed = await confirm({
      title: `Excluir "${fileName}"?`,
      description:
        'As linhas desse extrato saem da conciliação. Só dá para excluir se nenhuma linha estiver conciliada.',
      confirmLabel: 'Excluir',
      tone: 'danger',
    });
    if (!isConfirmed) return;
    // The number in the message comes from the response, not from linesCount, so it tells how many
    // lines were really removed. The void discards the toast's return value, and the callback
    // returns nothing.
    removeImport.mutate(id, {
      onSuccess: ({ deleted }) =>
        void toast.success('Extrato excluído', {
          description: `${countLabel(deleted, 'linha removida', 'linhas removidas')}.`,
        }),
    });
  }

  // The file name is part of the button's label because the button shows just an icon, and a
  // screen reader would otherwise read the same words in every row.
  return (
    <li className="flex items-start gap-3 px-4 py-3 sm:px-5">
      <FileText aria-hidden="true" className="mt-0.5 size-5 shrink-0 text-ink-3" />
      <div className="min-w-0 grow wrap-anywhere">
        <p className="font-medium">{fileName}</p>
        <p className="text-caption text-ink-2">{joined(' · ', facts)}</p>
        <p className="text-caption text-ink-3">
          Importado em {formatDateTime(createdAt, timezone)}
        </p>
      </div>
      {canDelete && (
        <IconButton
          variant="danger"
          aria-label={`Excluir ${fileName}`}
          disabled={removeImport.isPending}
          onClick={askToDelete}
          className="-mr-2"
        >
          <Trash />
        </IconButton>
      )}
    </li>
  );
}
