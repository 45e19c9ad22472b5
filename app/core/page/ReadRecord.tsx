import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { LoadError, type LoadErrorProps } from './LoadError.tsx';

export interface ReadRecordProps<Record>
  extends Pick<LoadErrorProps, 'title' | 'otherAction' | 'flush'> {
  /** What `useDre(period)` and its like give. */
  read: {
    data: Record | undefined;
    error: Error | null;
    isPlaceholderData: boolean;
    refetch: () => unknown;
  };
  skeleton: ReactNode;
  children: (record: Record) => ReactNode;
}

/**
 * One answer in whatever state it is: waiting, failed, or there. The last one stays on screen while the next is
 * on its way.
 */
export function ReadRecord<Record>({
  read,
  skeleton,
  children,
  ...failure
}: ReadRecordProps<Record>) {
  const { data, error, isPlaceholderData, refetch } = read;
  if (data === undefined) {
    return error ? <LoadError error={error} onRetry={refetch} {...failure} /> : skeleton;
  }
  return (
    <div
      aria-busy={isPlaceholderData}
      className={cx(
        'transition-opacity duration-base',
        // Most answers come before the eye would notice a change.
        isPlaceholderData && 'opacity-60 delay-300',
      )}
    >
      {children(data)}
    </div>
  );
}
