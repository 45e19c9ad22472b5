import { Sheet } from '@torvi/ui';
import { useState } from 'react';
import { BarcodeCamera } from '#core/barcode/BarcodeCamera.tsx';
import { createNewPieceCheck } from '#core/barcode/newPieceCheck.ts';

const failureTexts = {
  denied: 'Permita o acesso à câmera nas configurações do navegador para ler códigos.',
  missing: 'Não encontramos uma câmera neste aparelho. Digite o código.',
  failed: 'Não foi possível abrir a câmera. Digite o código.',
};

interface CameraSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  onRead: (code: string) => Promise<boolean>;
}

/** Counts every code that the camera reads, until the user closes the sheet. */
export function CameraSheet({ open, onOpenChange, onRead }: CameraSheetProps) {
  const [isNew] = useState(createNewPieceCheck);
  const [last, setLast] = useState<string>();

  async function read(code: string) {
    // The camera may still report a code while the sheet closes.
    if (!open || !isNew(code)) return;
    setLast(`Lido ${code}`);
    if (!(await onRead(code))) setLast(`${code} não foi contado`);
  }

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title="Contar com a câmera"
      description="Aponte para o código de cada peça."
    >
      <BarcodeCamera active={open} failureTexts={failureTexts} onRead={(code) => void read(code)}>
        {last && (
          <p
            role="status"
            className="absolute bottom-3 max-w-11/12 cut rounded-full bg-dark px-3 py-1 text-label font-medium text-on-dark"
          >
            {last}
          </p>
        )}
      </BarcodeCamera>
    </Sheet>
  );
}
