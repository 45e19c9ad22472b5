import { Spinner } from '../buttons/Spinner.tsx';
import { cx } from '../lib/cx.ts';

interface PageLoaderProps {
  label?: string | undefined;
  /** Classes, for example the height of the expected content when the loader is inside a card. */
  className?: string | undefined;
}

export function PageLoader({ label = 'Carregando...', className }: PageLoaderProps) {
  return (
    <div
      role="status"
      className={cx(
        'k:flex k:min-h-[40vh] k:animate-appear k:flex-col k:items-center k:justify-center k:gap-3 k:text-label k:text-ink-3',
        className,
      )}
    >
      <Spinner className="size-6 text-primary" />
      {label}
    </div>
  );
}
