import { Button, Card, EmptyState } from '@torvi/ui';
import type { ReactNode } from 'react';
import ArrowClockwise from '~icons/ph/arrow-clockwise';
import Warning from '~icons/ph/warning';
import { errorMessage } from '../api/errors.ts';

export interface LoadErrorProps {
  title?: string | undefined;
  error: unknown;
  /** Text to show in place of the error's own message. */
  description?: string | undefined;
  /** Loads the data again, usually with the query's `refetch`. */
  onRetry: () => unknown;
  /** Second button, beside the one that tries again. */
  otherAction?: ReactNode;
  /** Whether the message is already inside a card. Otherwise it gets a card of its own. */
  flush?: boolean | undefined;
  className?: string | undefined;
}

export function LoadError({
  title = 'Não foi possível carregar',
  error,
  description = errorMessage(error),
  onRetry,
  otherAction,
  flush = false,
  className,
}: LoadErrorProps) {
  const Surface = flush ? 'div' : Card;
  return (
    <Surface className={className}>
      <EmptyState
        isFailure
        compact
        icon={<Warning />}
        title={title}
        description={description}
        actions={
          <>
            <Button variant="outline" leftIcon={<ArrowClockwise />} onClick={() => onRetry()}>
              Tentar de novo
            </Button>
            {otherAction}
          </>
        }
      />
    </Surface>
  );
}
