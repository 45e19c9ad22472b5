import { Badge, Button, IconTile, Notice, Spinner } from '@torvi/ui';
import { takeErrorMessage } from '#core/api/errors.ts';
import DownloadSimple from '~icons/ph/download-simple';
import Table from '~icons/ph/table-fill';
import { downloadProductTemplate } from './downloadProductTemplate.ts';
import { productImportColumns } from './importColumns.ts';

/** Explains which columns the spreadsheet needs, and offers a template. */
export function ImportStart({ isReading, error }: { isReading: boolean; error: Error | null }) {
  return (
    <div className="grid gap-4">
      <div className="flex flex-col items-center gap-3 rounded-2xl border border-dashed border-control px-4 py-6 text-center">
        <IconTile>
          <Table />
        </IconTile>
        <p className="font-medium">A primeira linha precisa ter os títulos das colunas</p>
        <ul className="flex flex-wrap justify-center gap-1.5">
          {productImportColumns.map(({ key, label, required }) => (
            <li key={key}>
              <Badge tone={required ? 'primary' : 'neutral'}>
                {label}
                {required && ' *'}
              </Badge>
            </li>
          ))}
        </ul>
        <p className="max-w-empty text-label text-ink-2">
          Preços como 89,90 ou R$ 89,90. Estoque em número. Categorias novas são criadas sozinhas.
        </p>
      </div>
      <Button
        variant="link"
        className="justify-self-center"
        leftIcon={<DownloadSimple />}
        onClick={downloadProductTemplate}
      >
        Baixar planilha modelo
      </Button>
      {isReading && (
        <p role="status" className="flex items-center justify-center gap-2 text-label text-ink-2">
          <Spinner /> Lendo a planilha...
        </p>
      )}
      {error && (
        <Notice tone="danger" role="alert">
          {takeErrorMessage(error)}
        </Notice>
      )}
    </div>
  );
}
