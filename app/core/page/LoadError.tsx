import { Button, Card, EmptyState } from '@torvi/ui';
import type { ReactNode } from 'react';
import ArrowClockwise from '~icons/ph/arrow-clockwise';
import Warning from '~icons/ph/warning';
import { errorMessage } from '../api/errors.ts';

export interface LoadErrorProps {
  title?: string | undefined;
  error: unknown;
  /** In place of what the failure says of itself. */
  description?: string | undefined;
  /** Usually the query's `refetch`. */
  onRetry: () => unknown;
  /** Beside trying again. */
  otherAction?: ReactNode;
  /** It lies on a surface already. */
  flush?: boolean | undefined;
  className?: string | undefined;
}

/** Stands in for a screen's data when they could not be loaded at all. */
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
