import { Button, Card, EmptyState } from '@torvi/ui';
import ArrowClockwise from '~icons/ph/arrow-clockwise';
import Warning from '~icons/ph/warning';

interface OnlineLoadErrorProps {
  message?: string;
  onRetry: () => unknown;
}

/** Stands in for what could not be loaded at all. */
export function OnlineLoadError({
  message = 'Não foi possível carregar as informações.',
  onRetry,
}: OnlineLoadErrorProps) {
  return (
    <Card>
      <EmptyState
        compact
        icon={<Warning />}
        title="Algo deu errado"
        description={`${message} Verifique sua internet e tente de novo.`}
        actions={
          <Button variant="outline" leftIcon={<ArrowClockwise />} onClick={() => onRetry()}>
            Tentar de novo
          </Button>
        }
      />
    </Card>
  );
}
