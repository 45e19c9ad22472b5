/*
 * Sums up a parsed spreadsheet before it is imported: how many rows are ready, repeated or wrong,
 * which columns were recognised, and the rows themselves. The rows are split into three groups,
 * which supply both the counts in the badges and the order of the table. After a failed attempt,
 * the error appears above the same rows.
 */
import { countLabel, formatInteger } from '@torvi/contracts';
import { Badge } from '@torvi/ui';
import { UnreadColumns } from '#core/sheets/UnreadColumns.tsx';
import { ImportFailure } from './ImportFailure.tsx';
import { ImportRowsTable } from './ImportRowsTable.tsx';
import type { ImportOutcome } from './importInBatches.ts';
import { isNew, isReady } from './mapProductImportRows.ts';
import { Portions } from './Portions.tsx';
import type { ParsedProductSheet } from './readImportFile.ts';

interface ImportPreviewProps {
  sheet: ParsedProductSheet;
  /** Result of an earlier attempt that failed. Null: there was none. */
  outcome: ImportOutcome | null;
}

/** Shows the rows of the spreadsheet before the import. Rows with errors come first, then duplicates. */
export function ImportPreview({ sheet, outcome }: ImportPreviewProps) {
  const fresh = sheet.rows.filter(isNew);
  // Both tests are needed: a row that is neither ready nor new would otherwise be in this group
  // and among the wrong ones, and would be listed twice.
  const repeated = sheet.rows.filter((row) => isReady(row) && !isNew(row));
  // The groups are joined again for the table, so its rows don't follow the order of the file. The
  // line number in each row leads back to the spreadsheet.
  const wrong = sheet.rows.filter((row) => !isReady(row));
  const hasErrors = wrong.length > 0;

  return (
    <div className="grid grid-cols-1 gap-3">
      <div className="flex flex-wrap items-center gap-2">
        <span className="mr-1 max-w-full font-medium wrap-anywhere">{sheet.fileName}</span>
        <Badge tone="success">{countLabel(fresh.length, 'pronto', 'prontos')}</Badge>
        {repeated.length > 0 && (
          <Badge tone="warning">{countLabel(repeated.length, 'repetido', 'repetidos')}</Badge>
        )}
        {hasErrors && <Badge tone="danger">{formatInteger(wrong.length)} com erro</Badge>}
      </div>
      <UnreadColumns titles={sheet.unread} />
      <p className="text-label text-ink-2">
        Colunas reconhecidas: {sheet.found.map(({ label }) => label).join(', ')}.
        {hasErrors && ' Linhas com erro serão ignoradas.'}
      </p>
      {outcome && <ImportFailure {...outcome} />}
      <div>
        <Portions items={[...wrong, ...repeated, ...fresh]}>
          {(rows) => <ImportRowsTable rows={rows} />}
        </Portions>
      </div>
    </div>
  );
}
