/*
 * Shows what an import has achieved: the number of new products, the error if it stopped early,
 * and the lines that gave no new product. Those lines come from two sources, the rows that already
 * had errors in the sheet and the rows refused during the import, and are merged into one list. A
 * partly failed import shows both the success heading and the error.
 */
import { countLabel } from '@torvi/contracts';
import { IlloOpenBox, IlloSuccess } from '@torvi/ui';
import { ImportFailure } from './ImportFailure.tsx';
import type { ImportOutcome } from './importInBatches.ts';
import { isReady } from './mapProductImportRows.ts';
import { Portions } from './Portions.tsx';
import type { ParsedProductSheet } from './readImportFile.ts';

interface ImportResultProps {
  sheet: ParsedProductSheet;
  outcome: ImportOutcome;
}

export function ImportResult({ sheet, outcome }: ImportResultProps) {
  const { created } = outcome;
  // Brings rows with errors into the shape of the refused ones, so that one list can show both.
  // Several errors of a row become one reason, separated by commas.
  const wrong = sheet.rows
    .filter((row) => !isReady(row))
    .map(({ line, name, errors }) => ({ line, name, reason: errors.join(', ') }));
  const refused = [...wrong, ...outcome.refused].sort((a, b) => a.line - b.line);

  return (
    <div className="grid grid-cols-1 gap-5">
      <div className="flex flex-col items-center text-center">
        <div className="mb-3 w-36">{created > 0 ? <IlloSuccess /> : <IlloOpenBox />}</div>
        <h3 className="text-heading font-semibold">
          {created > 0
            ? `${countLabel(created, 'produto importado', 'produtos importados')}!`
            : 'Nenhum produto novo'}
        </h3>
        {created > 0 && (
          <p className="mt-1 max-w-empty text-ink-2">
            {sheet.rows.some(({ category }) => category) &&
              'Categorias novas foram criadas automaticamente. '}
            Agora é só adicionar as fotos.
          </p>
        )}
      </div>
      <ImportFailure {...outcome} />
      {refused.length > 0 && (
        <section>
          <h4 className="font-semibold">
            {countLabel(refused.length, 'linha sem produto novo', 'linhas sem produto novo')}
          </h4>
          <Portions items={refused}>
            {(rows) => (
              <ul className="mt-1 divide-y divide-line">
                {rows.map(({ line, name, reason }) => (
                  <li key={line} className="flex gap-3 py-2.5 text-label">
                    <span className="w-18 shrink-0 text-ink-3 tabular-nums">Linha {line}</span>
                    <span className="min-w-0">
                      <span className="font-medium wrap-anywhere">{name}</span>
                      <span className="block text-caption text-ink-2">{reason}</span>
                    </span>
                  </li>
                ))}
              </ul>
            )}
          </Portions>
        </section>
      )}
    </div>
  );
}
