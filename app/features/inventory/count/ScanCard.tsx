import { maxCodeLength } from '@torvi/contracts';
import {
  Button,
  Card,
  IconButton,
  Input,
  isTextEntry,
  letTypingReplace,
  useIsDesktop,
  useScannedCode,
} from '@torvi/ui';
import { type FormEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useStore } from 'zustand';
import { isDialogOpen } from '#core/browser/sheets.ts';
import { QtyInput } from '#core/quantity/QtyInput.tsx';
import { playScanBeep } from '#features/products/shared/playScanBeep.ts';
import Barcode from '~icons/ph/barcode';
import Check from '~icons/ph/check-bold';
import XCircle from '~icons/ph/x-circle-fill';
import { CameraButton } from './CameraButton.tsx';
import type { Counting } from './counting.ts';
import { useScanFieldShortcuts } from './useScanFieldShortcuts.ts';

const focusedLine = () => {
  const { activeElement } = document;
  return (activeElement instanceof HTMLElement && activeElement.dataset['line']) || '';
};

const quantityOf = (lineId: string) =>
  document.querySelector<HTMLInputElement>(`input[data-line="${lineId}"]`);

interface ScanCardProps {
  counting: Counting;
  /** Called with the text in the field, to filter the list of lines. */
  onSearch: (text: string) => void;
}

/** Counts codes from a barcode reader, the keyboard or the camera. The typed text also filters the list. */
export function ScanCard({ counting, onSearch }: ScanCardProps) {
  const isDesktop = useIsDesktop();
  const field = useRef<HTMLInputElement>(null);
  const [text, setText] = useState('');
  const [qty, setQty] = useState(1);
  const notFound = useStore(counting.store, (state) => state.notFound);

  function write(typed: string) {
    setText(typed);
    onSearch(typed.trim());
  }

  useScanFieldShortcuts(field);
  useScannedCode(
    (scanned) => {
      if (isDialogOpen()) {
        playScanBeep(false);
        return true;
      }
      const code = scanned.trim();
      // Renders the new quantity before the focus moves. A later render would undo the text selection in the quantity
      // field.
      flushSync(() => void counting.scan(code, qty));
      if (isTextEntry(document.activeElement) && document.activeElement !== field.current) {
        goToQuantity(code);
      }
      return true;
    },
    // Called before the first key of a possible barcode. If a barcode follows, the returned function undoes the changes
    // that its digits have made in the focused line.
    () => counting.remember(focusedLine()),
  );

  /**
   * Moves the focus to the quantity of the scanned line. Otherwise, the next typed number could end up in the line that
   * had the focus before. If the scanned line isn't on screen, the scan field gets the focus.
   */
  function goToQuantity(code: string) {
    const { lastScan } = counting.store.getState();
    const quantity = lastScan?.code === code ? quantityOf(lastScan.item.id) : null;
    (quantity ?? field.current)?.focus();
    if (quantity) letTypingReplace(quantity);
  }

  function submit(event: FormEvent) {
    event.preventDefault();
    const code = text.trim();
    if (!code) return;
    write('');
    void counting.scan(code, qty);
    field.current?.focus();
  }

  return (
    <Card className="p-4">
      <form onSubmit={submit} className="flex gap-2">
        <Input
          ref={field}
          id="scan-field"
          inputSize="lg"
          aria-label="Leia o código de barras ou busque pelo nome"
          placeholder={
            isDesktop ? 'Leia o código com o leitor ou busque pelo nome' : 'Código ou nome'
          }
          leading={<Barcode aria-hidden="true" />}
          trailing={
            text === '' ? null : (
              <IconButton
                aria-label="Limpar"
                onClick={() => {
                  write('');
                  field.current?.focus();
                }}
              >
                <XCircle />
              </IconButton>
            )
          }
          autoFocus={isDesktop}
          autoComplete="off"
          autoCorrect="off"
          autoCapitalize="off"
          spellCheck={false}
          enterKeyHint="send"
          maxLength={maxCodeLength}
          value={text}
          onChange={(event) => {
            write(event.target.value);
            if (notFound) counting.clearNotFound();
          }}
          className="min-w-0 grow"
        />
        <Button type="submit" size="lg" disabled={text.trim() === ''}>
          {isDesktop ? 'Contar' : <Check aria-label="Contar" className="size-5" />}
        </Button>
      </form>
      <div className="mt-3 flex items-center gap-2 narrow:flex-wrap text-label text-ink-2 sm:gap-3">
        <span>Cada leitura soma</span>
        <QtyInput
          size="sm"
          className="max-sm:w-25"
          min={1}
          value={qty}
          onChange={(typed) => setQty(Math.max(1, typed))}
          aria-label="Quantidade por leitura"
        />
        {isDesktop ? (
          <span className="text-caption text-ink-3">
            Enter conta {qty === 1 ? '1 peça' : `${qty} peças`} do código. F2 volta para cá.
          </span>
        ) : (
          <CameraButton onRead={(code) => counting.scan(code, qty)} />
        )}
      </div>
      {notFound && (
        <p role="alert" className="mt-3 text-label text-warning">
          Nenhum código “{notFound}”. Busque pelo nome na lista abaixo.
        </p>
      )}
    </Card>
  );
}
