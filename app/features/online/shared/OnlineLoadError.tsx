import { errorMessage, isRefusal } from '#core/api/errors.ts';
import { LoadError } from '#core/page/LoadError.tsx';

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
  // A refusal has nothing to do with the connection.
  const description = isRefusal(error)
    ? errorMessage(error, message)
    : `${message} Verifique sua internet e tente de novo.`;
  return (
    <LoadError title="Algo deu errado" error={error} description={description} onRetry={onRetry} />
  );
}
