/*
 * Shows that the products couldn't be loaded, with the text `errorMessage` finds for the error and
 * a button to try again.
 */
import { Button, EmptyState, IlloOpenBox } from '@torvi/ui';
import { errorMessage } from '#core/api/errors.ts';
import ArrowClockwise from '~icons/ph/arrow-clockwise';

interface CountFailureProps {
  error: Error;
  /**
   * Called without the click event, and its result is ignored.
   */
  onRetry: () => unknown;
}

export function CountFailure({ error, onRetry }: CountFailureProps) {
  return (
    <EmptyState
      isFailure
      illustration={<IlloOpenBox />}
      title="Não foi possível carregar seus produtos"
      description={errorMessage(error)}
      actions={
        <Button variant="outline" leftIcon={<ArrowClockwise />} onClick={() => onRetry()}>
          Tentar de novo
        </Button>
      }
    />
  );
}
