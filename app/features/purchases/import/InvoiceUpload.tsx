/*
 * Takes one XML file from a drop or the file dialog, checks it in the browser, uploads it and
 * hands the read invoice to the parent. Both ways in end in `send`, which the drop zone receives
 * as `onFiles`. From there a local problem becomes a toast, a success calls `onRead`, and a
 * duplicate invoice is kept in `known` and shown as a notice above the drop zone. The pending
 * state of the upload switches the drop zone to its reading state.
 */
import type { DuplicateInvoice, NfeImportResult } from '@torvi/contracts';
import { Button, cx, IconTile, Notice, Spinner, toast, useIsDesktop } from '@torvi/ui';
import { useRef, useState } from 'react';
import { Link } from 'react-router';
import { takeErrorMessage } from '#core/api/errors.ts';
import { useFileDrop } from '#core/browser/useFileDrop.ts';
import { FileInput } from '#core/form/FileInput.tsx';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { purchaseTitle } from '#core/stock/texts.ts';
import Barcode from '~icons/ph/barcode';
import Coins from '~icons/ph/coins';
import Factory from '~icons/ph/factory';
import FileArrowUp from '~icons/ph/file-arrow-up-fill';
import { useImportInvoice } from '../api/nfeImport.ts';
import { duplicateInvoiceFromError } from '../shared/duplicateInvoiceFromError.ts';
import { fileProblem } from './fileProblem.ts';

/**
 * `text` is also the React key of the list item, so no two tips may have the same text.
 */
const tips = [
  { icon: Factory, text: 'O fornecedor é achado pelo CNPJ. Se for novo, já fica cadastrado.' },
  {
    icon: Barcode,
    text: 'Cada item é ligado ao seu cadastro pelo código de barras, código do fornecedor ou nome.',
  },
  { icon: Coins, text: 'Frete, IPI e outras despesas entram no custo de cada peça.' },
];

interface KnownInvoice extends DuplicateInvoice {
  /**
   * Error text of the failed upload, shown as the body of the notice. The inherited fields supply
   * the id and number for the link.
   */
  message: string;
}

/** Uploads the XML file of an invoice. If a purchase already has this invoice, shows a link to that purchase. */
export function InvoiceUpload({ onRead }: { onRead: (result: NfeImportResult) => void }) {
  // Null hides the notice. The button "Importar outra nota" sets it back to null, and a further
  // duplicate replaces it.
  const [known, setKnown] = useState<KnownInvoice | null>(null);
  const { mutate: upload, isPending } = useImportInvoice();

  // Uses the first file and ignores the others. An empty list gives undefined and ends without a
  // message.
  function send([file]: readonly File[]) {
    if (!file) return;
    // Runs before the upload, so a rejected file costs no request. For danfe.pdf with the type
    // application/pdf, neither name nor type matches, so the toast appears and `upload` isn't
    // reached.
    const problem = fileProblem(file);
    if (problem) {
      toast.error(problem);
      return;
    }
    upload(file, {
      onSuccess: onRead,
      onError(failure) {
        // A failure that isn't a duplicate gives no invoice here and leaves `known` as it was.
        const invoice = duplicateInvoiceFromError(failure);
        if (invoice) setKnown({ ...invoice, message: takeErrorMessage(failure) });
      },
    });
  }

  return (
    <PageScaffold title="Importar NF-e" back={useBackTarget(paths.purchases)} width="md">
      <div className="grid grid-cols-1 gap-4">
        {known && (
          <Notice
            tone="warning"
            role="alert"
            action={
              <div className="flex flex-wrap gap-2">
                <Button asChild variant="outline" size="sm">
                  <Link to={paths.purchase(known.purchaseId)}>
                    Abrir a {purchaseTitle(known.purchaseNumber).toLowerCase()}
                  </Link>
                </Button>
                <Button variant="ghost" size="sm" onClick={() => setKnown(null)}>
                  Importar outra nota
                </Button>
              </div>
            }
          >
            {known.message}
          </Notice>
        )}
        <DropZone isReading={isPending} onFiles={send} />
        <ul className="grid gap-3 px-1 text-label text-ink-2">
          {tips.map(({ icon: Icon, text }) => (
            <li key={text} className="flex items-start gap-2.5">
              <Icon aria-hidden="true" className="size-5 shrink-0 text-ink-3" />
              {text}
            </li>
          ))}
        </ul>
      </div>
    </PageScaffold>
  );
}

interface DropZoneProps {
  /**
   * True while an upload runs: shows the spinner and the progress texts, and disables the button.
   */
  isReading: boolean;
  /**
   * Receives the files of a drop as well as those picked in the file input.
   */
  onFiles: (files: readonly File[]) => void;
}

function DropZone({ isReading, onFiles }: DropZoneProps) {
  // Lets the button open the file dialog by clicking the input. It is null until the input is
  // mounted, hence the optional call.
  const input = useRef<HTMLInputElement>(null);
  const isDesktop = useIsDesktop();
  // The hook also gets the reading state, not just the button. `isOver` only changes the colours
  // of the border and background.
  const [isOver, dropHandlers] = useFileDrop(onFiles, isReading);
  // Only the wording depends on the device: the drop handlers are attached in both cases.
  const invitation = isDesktop ? 'Arraste o XML da NF-e aqui' : 'Escolha o XML da NF-e';

  return (
    <section
      {...dropHandlers}
      aria-label="Arquivo da nota"
      className={cx(
        'grid justify-items-center gap-2 rounded-3xl border-2 border-dashed px-5 py-10 text-center transition-colors duration-fast sm:py-14',
        isOver ? 'border-primary bg-primary-soft' : 'border-control bg-surface',
      )}
    >
      <IconTile className="mb-2 size-14">{isReading ? <Spinner /> : <FileArrowUp />}</IconTile>
      <div role="status" className="grid gap-2">
        <h2 className="font-semibold text-title text-balance">
          {isReading ? 'Lendo a nota...' : invitation}
        </h2>
        <p className="max-w-[46ch] text-label text-ink-2 text-pretty">
          {isReading ? (
            'Conferindo o fornecedor e procurando cada item no seu cadastro.'
          ) : (
            <>
              O arquivo XML vem por e-mail junto com a nota, ou você baixa no portal da{' '}
              <span className="whitespace-nowrap">NF-e</span>. Nada entra no estoque agora: primeiro
              você confere.
            </>
          )}
        </p>
      </div>
      <Button
        size="lg"
        className="mt-3"
        disabled={isReading}
        onClick={() => input.current?.click()}
      >
        Escolher arquivo
      </Button>
      <FileInput
        ref={input}
        aria-label="XML da nota"
        accept=".xml,text/xml,application/xml"
        onPick={onFiles}
      />
    </section>
  );
}
