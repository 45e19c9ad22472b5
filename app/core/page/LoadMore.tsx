import { Button, cx, Spinner } from '@torvi/ui';
import { useEffect, useEffectEvent, useRef } from 'react';

interface LoadMoreProps {
  hasMore: boolean;
  loading: boolean;
  /** The last attempt failed: the next one waits for the button. */
  failed?: boolean | undefined;
  onLoad: () => void;
  className?: string | undefined;
}

/** The foot of a list that comes in pages. It loads the next one shortly before it is seen. */
export function LoadMore({ hasMore, loading, failed = false, onLoad, className }: LoadMoreProps) {
  const footer = useRef<HTMLDivElement>(null);
  const load = useEffectEvent(onLoad);
  const isWatching = hasMore && !loading && !failed;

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
    <div ref={footer} className={cx('flex h-17 items-center justify-center', className)}>
      {loading ? (
        <span role="status" aria-label="Carregando" className="text-ink-3">
          <Spinner />
        </span>
      ) : (
        <Button variant="outline" size="sm" onClick={onLoad}>
          Carregar mais
        </Button>
      )}
    </div>
  );
}
