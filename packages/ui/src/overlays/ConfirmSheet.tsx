import { type KeyboardEvent, useEffect, useRef } from 'react';
import { Button } from '../buttons/Button.tsx';
import type { ConfirmRequest } from './ConfirmProvider.tsx';
import { Sheet } from './Sheet.tsx';

interface ConfirmSheetProps {
  request: ConfirmRequest;
  open: boolean;
  onAnswer: (isConfirmed: boolean) => void;
}

export default function ConfirmSheet({ request, open, onAnswer }: ConfirmSheetProps) {
  const { title, description, confirmLabel, cancelLabel, tone } = request;
  const confirmButton = useRef<HTMLButtonElement>(null);
  const ignoreScannedEnter = useScannedEnterGuard();

  return (
    <Sheet
      role="alertdialog"
      size="sm"
      open={open}
      onOpenChange={() => onAnswer(false)}
      title={title}
      description={description}
      initialFocus={confirmButton}
      footer={
        <>
          <Button variant="outline" className="md:flex-1" onClick={() => onAnswer(false)}>
            {cancelLabel ?? 'Cancelar'}
          </Button>
          <Button
            ref={confirmButton}
            variant={tone === 'danger' ? 'danger' : 'primary'}
            className="md:flex-1"
            onKeyDown={ignoreScannedEnter}
            onClick={() => onAnswer(true)}
          >
            {confirmLabel ?? 'Confirmar'}
          </Button>
        </>
      }
    />
  );
}

/** A barcode reader ends its code with Enter, faster than any finger. That must not confirm anything. */
function useScannedEnterGuard() {
  const lastKeyAt = useRef(0);
  useEffect(() => {
    const note = (event: globalThis.KeyboardEvent) => {
      if (event.key !== 'Enter') lastKeyAt.current = event.timeStamp;
    };
    addEventListener('keydown', note, { capture: true });
    return () => removeEventListener('keydown', note, { capture: true });
  }, []);

  return (event: KeyboardEvent) => {
    const isScanned = event.key === 'Enter' && event.timeStamp - lastKeyAt.current < 50;
    if (isScanned) event.preventDefault();
  };
}
