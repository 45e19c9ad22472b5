import { errorMessage, isRefusal } from '#core/api/errors.ts';
import { LoadError } from '#core/page/LoadError.tsx';

interface OnlineLoadErrorProps {
  error: unknown;
  message?: string;
  onRetry: () => unknown;
}

/** Shows an error message and a retry button in place of data that couldn't be loaded. */
export function OnlineLoadError({
  error,
  message = 'Não foi possível carregar as informações.',
  onRetry,
}: OnlineLoadErrorProps) {
  // If the server refused the request, advice to check the internet connection would be wrong.
  const description = isRefusal(error)
    ? errorMessage(error, message)
    : `${message} Verifique sua internet e tente de novo.`;
  return (
    <LoadError title="Algo deu errado" error={error} description={description} onRetry={onRetry} />
  );
}
