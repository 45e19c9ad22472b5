import { Button, Card, EmptyState } from '@torvi/ui';
import { errorMessage, isRefusal } from '#core/api/errors.ts';
import ArrowClockwise from '~icons/ph/arrow-clockwise';
import Warning from '~icons/ph/warning';

interface OnlineLoadErrorProps {
  error: unknown;
  message?: string;
  onRetry: () => unknown;
}

/** Stands in for what could not be loaded at all. */
export function OnlineLoadError({
  error,
  message = 'Não foi possível carregar as informações.',
  onRetry,
}: OnlineLoadErrorProps) {
  return (
    <Card>
      <EmptyState
        compact
        icon={<Warning />}
        title="Algo deu errado"
        description={
          // A refusal has nothing to do with the connection.
          isRefusal(error)
            ? errorMessage(error, message)
            : `${message} Verifique sua internet e tente de novo.`
        }
        actions={
          <Button variant="outline" leftIcon={<ArrowClockwise />} onClick={() => onRetry()}>
            Tentar de novo
          </Button>
        }
      />
    </Card>
  );
}
