import { Button } from '@torvi/ui';
import { useEffect, useState } from 'react';
import type { OfferedAction } from './offeredActions.ts';

/** Time that users need to notice a new label. */
const readingMs = 600;

interface EditorButtonProps {
  action: OfferedAction;
  /** True: this is the next step, so the button is highlighted. */
  isMain: boolean;
  /** True while any action of the page is running. `isRunning` is true only for the action of this button. */
  isBusy: boolean;
  isRunning: boolean;
  onPress: () => void;
}

/**
 * Shows the button for the next step. Its action changes: first it saves, then it confirms the order. Clicks are
 * ignored for a moment after each change, so that a double click on "Salvar" doesn't also confirm the order.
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
