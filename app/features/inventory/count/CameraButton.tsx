import { Button, lateSheet, toast } from '@torvi/ui';
import { useState } from 'react';
import { createNewPieceCheck } from '#core/barcode/newPieceCheck.ts';
import { canScanNatively, scanBarcode } from '#core/platform/scanBarcode.ts';
import Camera from '~icons/ph/camera';

const CameraSheet = lateSheet(async () => (await import('./CameraSheet.tsx')).CameraSheet);

interface CameraButtonProps {
  /**
   * Called with each code that the camera reads, to count the item. Resolves with false if the item couldn't be
   * counted.
   */
  onRead: (code: string) => Promise<boolean>;
}

/** Counts pieces one after another with the camera. The mobile app uses the phone's own barcode scanner. */
export function CameraButton({ onRead }: CameraButtonProps) {
  const [isReading, setReading] = useState(false);
  const hasOwnReader = canScanNatively();

  async function readOn() {
    setReading(true);
    const isNew = createNewPieceCheck();
    for (let goesOn = true; goesOn; ) {
      const result = await scanBarcode();
      if (result.status === 'ok') {
        goesOn = !isNew(result.value) || (await onRead(result.value));
      } else {
        if (result.status !== 'cancelled') toast.error(result.message);
        goesOn = false;
      }
    }
    setReading(false);
  }

  return (
    <>
      <Button
        variant="soft"
        size="sm"
        className="ml-auto"
        leftIcon={<Camera />}
        loading={hasOwnReader && isReading}
        onClick={() => (hasOwnReader ? void readOn() : setReading(true))}
      >
        Câmera
      </Button>
      {!hasOwnReader && <CameraSheet open={isReading} onOpenChange={setReading} onRead={onRead} />}
    </>
  );
}
