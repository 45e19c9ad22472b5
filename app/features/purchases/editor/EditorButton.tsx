import { Button } from '@torvi/ui';
import { useEffect, useState } from 'react';
import type { OfferedAction } from './offeredActions.ts';

/** Nobody reads a new label in less. */
const readingMs = 600;

interface EditorButtonProps {
  action: OfferedAction;
  /** The next step. */
  isMain: boolean;
  /** Something runs, perhaps this very action. */
  isBusy: boolean;
  isRunning: boolean;
  onPress: () => void;
}

/**
 * One place for one step after the other. Once saved, it orders: the second tap on "Salvar" must not do that, so
 * a new step waits until it can have been read.
 */
export function EditorButton({ action, isMain, isBusy, isRunning, onPress }: EditorButtonProps) {
  const { does, label, isPossible } = action;
  const [readStep, setReadStep] = useState<OfferedAction['does']>();
  useEffect(() => {
    const timer = setTimeout(() => setReadStep(does), readingMs);
    return () => clearTimeout(timer);
  }, [does]);
  const isRead = readStep === does;

  return (
    <Button
      key={does}
      size={isMain ? 'lg' : 'md'}
      variant={isMain ? 'primary' : 'outline'}
      disabled={isBusy || !isPossible}
      aria-disabled={!isRead}
      loading={isRunning}
      onClick={() => isRead && onPress()}
      className="w-full px-3"
    >
      {label}
    </Button>
  );
}
