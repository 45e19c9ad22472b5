import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { LoadError } from './LoadError.tsx';

export interface ReadRecordProps<Record> {
  /** What `useDre(period)` and its like give. */
  read: {
    data: Record | undefined;
    error: Error | null;
    isPlaceholderData: boolean;
    refetch: () => unknown;
  };
  skeleton: ReactNode;
  /** What else there is to do after a failure. */
  otherAction?: ReactNode;
  children: (record: Record) => ReactNode;
}

/**
 * One answer in whatever state it is: waiting, failed, or there. The last one stays on screen while the next is
 * on its way.
 */
export function ReadRecord<Record>({
  read,
  skeleton,
  otherAction,
  children,
}: ReadRecordProps<Record>) {
  const { data, error, isPlaceholderData, refetch } = read;
  if (data === undefined) {
    return error ? (
      <LoadError error={error} onRetry={refetch} otherAction={otherAction} />
    ) : (
      skeleton
    );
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
