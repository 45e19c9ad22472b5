import { Button } from '@torvi/ui';
import type { OfferedAction } from './offeredActions.ts';

interface EditorButtonProps {
  action: OfferedAction;
  /** The next step. */
  isMain: boolean;
  /** Something runs, perhaps this very action. */
  isBusy: boolean;
  isRunning: boolean;
  onPress: () => void;
}

export function EditorButton({ action, isMain, isBusy, isRunning, onPress }: EditorButtonProps) {
  return (
    <Button
      size={isMain ? 'lg' : 'md'}
      variant={isMain ? 'primary' : 'outline'}
      disabled={isBusy || !action.isPossible}
      loading={isRunning}
      onClick={onPress}
      className="w-full px-3"
    >
      {action.label}
    </Button>
  );
}
