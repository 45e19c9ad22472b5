import { Button, InputField, Sheet, useScannedCode, vibrate } from '@torvi/ui';
import { type FormEvent, useState } from 'react';
import { BarcodeCamera } from '#core/barcode/BarcodeCamera.tsx';
import { barcodeFormats } from '#core/barcode/formats.ts';
import Barcode from '~icons/ph/barcode';

interface ProductBarcodeScannerProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Called with the first code. The sheet then closes. */
  onDetected: (code: string) => void;
  title?: string | undefined;
}

const failureTexts = {
  denied: 'Permita o acesso à câmera nas configurações do navegador para ler códigos.',
  missing: 'Não encontramos uma câmera neste aparelho. Digite o código abaixo.',
  failed: 'Não foi possível abrir a câmera. Digite o código abaixo.',
};

/** Reads one barcode with the camera or a barcode reader, or lets the user type the code. */
export function ProductBarcodeScanner({
  open,
  onOpenChange,
  onDetected,
  title = 'Ler código de barras',
}: ProductBarcodeScannerProps) {
  function take(code: string) {
    // While the sheet closes, the camera or a second Enter may still deliver a code.
    if (!open) return;
    onDetected(code);
    onOpenChange(false);
  }
  useScannedCode((code) => {
    take(code.trim());
    return open;
  });

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title={title}
      description="Aponte a câmera para o código do produto."
    >
      <BarcodeCamera
        active={open}
        formats={barcodeFormats}
        failureTexts={failureTexts}
        onRead={(code) => {
          vibrate(40);
          take(code);
        }}
      />
      <TypedCode onSubmit={take} />
    </Sheet>
  );
}

function TypedCode({ onSubmit }: { onSubmit: (code: string) => void }) {
  const [text, setText] = useState('');
  const code = text.trim();

  function submit(event: FormEvent) {
    event.preventDefault();
    // React passes the event on to the form from which this sheet was opened, and that form would be submitted as well.
    event.stopPropagation();
    if (code) onSubmit(code);
  }

  return (
    <form onSubmit={submit} className="mt-4 flex items-end gap-2">
      <InputField
        label="Ou digite o código"
        className="grow"
        inputMode="numeric"
        autoComplete="off"
        placeholder="7891234567890"
        value={text}
        onChange={(event) => setText(event.target.value)}
      />
      <Button
        type="submit"
        variant="soft"
        leftIcon={<Barcode aria-hidden="true" />}
        disabled={!code}
      >
        Usar
      </Button>
    </form>
  );
}
