import { countLabel, formatInteger } from '@torvi/contracts';
import { Badge } from '@torvi/ui';
import { UnreadColumns } from '#core/sheets/UnreadColumns.tsx';
import { ImportFailure } from './ImportFailure.tsx';
import { ImportRowsTable } from './ImportRowsTable.tsx';
import type { ImportOutcome } from './importInBatches.ts';
import { isReady } from './mapProductImportRows.ts';
import { Portions } from './Portions.tsx';
import type { ParsedProductSheet } from './readImportFile.ts';

interface ImportPreviewProps {
  sheet: ParsedProductSheet;
  /** Of a run that failed. */
  outcome: ImportOutcome | null;
}

/** What the spreadsheet holds, the rows in error first. */
export function ImportPreview({ sheet, outcome }: ImportPreviewProps) {
  const ready = sheet.rows.filter(isReady);
  const wrong = sheet.rows.filter((row) => !isReady(row));
  const hasErrors = wrong.length > 0;

  return (
    <div className="grid grid-cols-1 gap-3">
      <div className="flex flex-wrap items-center gap-2">
        <span className="mr-1 max-w-full font-medium wrap-anywhere">{sheet.fileName}</span>
        <Badge tone="success">{countLabel(ready.length, 'pronto', 'prontos')}</Badge>
        {hasErrors && <Badge tone="danger">{formatInteger(wrong.length)} com erro</Badge>}
      </div>
      <UnreadColumns titles={sheet.unread} />
      <p className="text-label text-ink-2">
        Colunas reconhecidas: {sheet.found.map(({ label }) => label).join(', ')}.
        {hasErrors && ' Linhas com erro serão ignoradas.'}
      </p>
      {outcome && <ImportFailure {...outcome} />}
      <div>
        <Portions items={[...wrong, ...ready]}>
          {(rows) => <ImportRowsTable rows={rows} />}
        </Portions>
      </div>
    </div>
  );
}
