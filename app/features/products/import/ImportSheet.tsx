/*
 * Leads the user through an import in one sheet: choosing a file, checking the preview, sending
 * the rows and seeing the result. The import hook holds the data, and the step shown follows from
 * its sheet and outcome, so there is no separate step to keep in sync. While rows are being sent,
 * the sheet can't be closed. Its state is reset a moment after closing, so the next opening starts
 * afresh.
 */
import { countLabel } from '@torvi/contracts';
import { Button, ProgressBar, Sheet } from '@torvi/ui';
import { useEffect, useEffectEvent, useRef } from 'react';
import { FileInput } from '#core/form/FileInput.tsx';
import UploadSimple from '~icons/ph/upload-simple';
import { ImportPreview } from './ImportPreview.tsx';
import { ImportResult } from './ImportResult.tsx';
import { ImportStart } from './ImportStart.tsx';
import { isNew } from './mapProductImportRows.ts';
import { useProductImport } from './useProductImport.ts';

/**
 * Names both extensions and MIME types, as systems differ in which they recognise. This only
 * filters the file dialog: users can still pick another file, so the reader has to cope with that.
 */
const accepted =
  '.csv,.xlsx,.txt,text/csv,application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';
/** Time in milliseconds until the closing sheet has left the screen. Only then is its content reset. */
const closingMs = 300;

interface ImportSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

/** Imports products from a CSV or Excel file, after a preview. */
export function ImportSheet({ open, onOpenChange }: ImportSheetProps) {
  const { read, isReading, readError, sheet, left, send, progress, outcome, reset } =
    useProductImport();
  const chooser = useRef<HTMLInputElement>(null);
  // Calls the latest reset without making it a dependency of the effect. Otherwise a new reset
  // function on a render would restart the timer.
  const startOver = useEffectEvent(reset);

  useEffect(() => {
    if (open) return;
    const timer = setTimeout(() => startOver(), closingMs);
    // Reopening the sheet before the time is up cancels the reset: after 200 ms, for example, the
    // previous content is still there.
    return () => clearTimeout(timer);
  }, [open]);

  const isRunning = progress !== null;
  // Serves the sheet's own closing gestures as well as the button, so the check for a running
  // import covers both.
  const close = () => {
    if (!isRunning) onOpenChange(false);
  };
  // Opens the file dialog of the input in the sheet's body, since the buttons for it are in the
  // footer.
  const choose = () => chooser.current?.click();
  // If the import failed before any product was created, the user can repeat it from the preview.
  const isDone = outcome !== null && (outcome.created > 0 || outcome.error === null);

  function view() {
    if (!sheet) {
      return {
        content: <ImportStart isReading={isReading} error={readError} />,
        footer: (
          <Button key="choose" leftIcon={<UploadSimple />} loading={isReading} onClick={choose}>
            Escolher planilha
          </Button>
        ),
      };
    }
    // An attempt with an error and 0 products stays here with its message. With 40 created and
    // then an error, the result is shown instead, where the remaining rows can be sent.
    if (!isDone) {
      return {
        content: <ImportPreview sheet={sheet} outcome={outcome} />,
        footer: (
          <>
            <Button variant="outline" disabled={isRunning} onClick={choose}>
              Escolher outro arquivo
            </Button>
            <Button key="send" disabled={left.length === 0} loading={isRunning} onClick={send}>
              Importar {countLabel(left.filter(isNew).length, 'produto', 'produtos')}
            </Button>
          </>
        ),
      };
    }
    // The key of the closing button differs from that of the send button in the same place. React
    // therefore mounts a new button, and autoFocus, which works only on mounting, takes effect.
    return {
      content: <ImportResult sheet={sheet} outcome={outcome} />,
      footer: (
        <>
          {left.length > 0 && (
            <Button variant="outline" loading={isRunning} onClick={send}>
              Importar o restante
            </Button>
          )}
          <Button key="close" autoFocus disabled={isRunning} onClick={close}>
            Ver produtos
          </Button>
        </>
      ),
    };
  }

  // Called as a plain function, not rendered as a component: a component defined in here would be
  // a new type on each render, and its content would lose its state.
  const { content, footer } = view();
  return (
    <Sheet
      open={open}
      onOpenChange={close}
      modalLocked={isRunning}
      size="lg"
      title="Importar planilha"
      description={
        isDone
          ? undefined
          : 'Cadastre vários produtos de uma vez a partir de um arquivo CSV ou Excel (XLSX).'
      }
      footer={footer}
    >
      <FileInput
        ref={chooser}
        accept={accepted}
        aria-label="Planilha"
        onPick={([file]) => read(file)}
      />
      <div className="grid grid-cols-1 gap-4">
        {progress && (
          <ProgressBar
            className="sticky top-0 z-1 bg-elevated pb-2"
            label="Importando..."
            tone="primary"
            value={progress.done}
            max={progress.total}
          />
        )}
        {content}
      </div>
    </Sheet>
  );
}
