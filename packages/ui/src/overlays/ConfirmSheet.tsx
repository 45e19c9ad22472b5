import { useRef } from 'react';
import { Button } from '../buttons/Button.tsx';
import { Sheet } from './Sheet.tsx';

export interface ConfirmRequest {
  title: string;
  description?: string | undefined;
  confirmLabel?: string | undefined;
  cancelLabel?: string | undefined;
  tone?: 'danger' | undefined;
}

interface ConfirmSheetProps {
  request: ConfirmRequest;
  open: boolean;
  onAnswer: (isConfirmed: boolean) => void;
}

export function ConfirmSheet({ request, open, onAnswer }: ConfirmSheetProps) {
  const { title, description, confirmLabel, cancelLabel, tone } = request;
  const confirmButton = useRef<HTMLButtonElement>(null);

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
            onClick={() => onAnswer(true)}
          >
            {confirmLabel ?? 'Confirmar'}
          </Button>
        </>
      }
    />
  );
}
