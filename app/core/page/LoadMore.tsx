import { Button, cx, Spinner } from '@torvi/ui';
import { useEffect, useEffectEvent, useRef } from 'react';
import { errorMessage } from '../api/errors.ts';

interface LoadMoreProps {
  hasMore: boolean;
  loading: boolean;
  /** Error of the last attempt. After an error, the next page loads only when the user presses the button. */
  error?: Error | null | undefined;
  onLoad: () => void;
  /** Whether each page loads only when the user presses the button. */
  byButton?: boolean | undefined;
  label?: string | undefined;
  className?: string | undefined;
}

/** Loads the next page of a list automatically, shortly before the user reaches the end of the list. */
export function LoadMore({
  hasMore,
  loading,
  error,
  onLoad,
  byButton = false,
  label = 'Carregar mais',
  className,
}: LoadMoreProps) {
  const footer = useRef<HTMLDivElement>(null);
  const load = useEffectEvent(onLoad);
  const isWatching = hasMore && !loading && !error && !byButton;

  useEffect(() => {
    if (!isWatching || !footer.current) return;
    const watch = new IntersectionObserver(
      (changes) => {
        if (changes.some((change) => change.isIntersecting)) load();
      },
      { rootMargin: '400px 0px' },
    );
    watch.observe(footer.current);
    return () => watch.disconnect();
  }, [isWatching]);

  if (!hasMore && !loading) return null;
  return (
    <div
      ref={footer}
      className={cx('flex min-h-17 flex-col items-center justify-center gap-2', className)}
    >
      {loading ? (
        <span role="status" aria-label="Carregando" className="text-ink-3">
          <Spinner />
        </span>
      ) : (
        <>
          {error && (
            <p role="alert" className="px-4 pt-3 text-center text-label text-danger">
              {errorMessage(error)}
            </p>
          )}
          <Button variant="outline" size="sm" onClick={onLoad}>
            {label}
          </Button>
        </>
      )}
    </div>
  );
}
