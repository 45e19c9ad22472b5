import { Button, Input, Sheet, vibrate } from '@torvi/ui';
import { type FormEvent, useState } from 'react';
import { BarcodeCamera } from '#core/barcode/BarcodeCamera.tsx';
import { createNewPieceCheck } from '#core/barcode/newPieceCheck.ts';
import { playTone } from '#core/browser/playTone.ts';
import Keyboard from '~icons/ph/keyboard';

/** Short, high beep, as at a supermarket checkout. */
const beep = { hertz: 1760, volume: 0.08, ms: 80 };

const failureTexts = {
  denied:
    'Permita o acesso à câmera para ler códigos de barras (cadeado ao lado do endereço do site).',
  missing: 'Não foi possível abrir a câmera. Você pode digitar o código abaixo.',
  failed: 'Não foi possível abrir a câmera. Você pode digitar o código abaixo.',
};

interface BarcodeScannerDialogProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Called with each code. Returns false if the code was refused. */
  onDetect: (code: string) => unknown;
  /** Whether scanning continues after a code. False: the dialog closes after the first one. */
  continuous?: boolean | undefined;
  title?: string | undefined;
}

export function BarcodeScannerDialog({
  open,
  onOpenChange,
  onDetect,
  continuous = true,
  title = 'Ler código de barras',
}: BarcodeScannerDialogProps) {
  function take(code: string) {
    const result = onDetect(code);
    if (!continuous) onOpenChange(false);
    return result;
  }

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title={title}
      description="Aponte a câmera para o código do produto."
    >
      <CodeReader active={open} onRead={take} />
      <TypedCode onSubmit={take} />
    </Sheet>
  );
}

interface CodeReaderProps {
  active: boolean;
  onRead: (code: string) => unknown;
}

/**
 * Reads codes while the sheet is open. A code that stays in front of the camera is reported again after a moment, as
 * another piece.
 */
function CodeReader({ active, onRead }: CodeReaderProps) {
  const [lastCode, setLastCode] = useState<string>();
  const [isNew] = useState(createNewPieceCheck);

  function read(code: string) {
    // The camera may still read a code while the sheet is closing.
    if (!active || !isNew(code)) return;
    setLastCode(code);
    if (onRead(code) === false) return vibrate(180);
    vibrate(40);
    playTone(beep);
  }

  return (
    <BarcodeCamera active={active} failureTexts={failureTexts} onRead={read}>
      {lastCode && (
        <p
          role="status"
          className="absolute bottom-3 max-w-11/12 cut rounded-full bg-dark px-3 py-1 text-label font-medium text-on-dark"
        >
          Lido: {lastCode}
        </p>
      )}
    </BarcodeCamera>
  );
}

function TypedCode({ onSubmit }: { onSubmit: (code: string) => void }) {
  const [text, setText] = useState('');

  function submit(event: FormEvent) {
    event.preventDefault();
    const code = text.trim();
    if (!code) return;
    setText('');
    onSubmit(code);
  }

  return (
    <form onSubmit={submit} className="mt-4 flex gap-2">
      <Input
        aria-label="Digitar código"
        placeholder="Digitar código"
        leading={<Keyboard aria-hidden="true" />}
        inputMode="numeric"
        autoComplete="off"
        enterKeyHint="search"
        value={text}
        onChange={(event) => setText(event.target.value)}
        className="min-w-0 grow"
      />
      <Button type="submit" variant="soft">
        Buscar
      </Button>
    </form>
  );
}
