import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { LoadError, type LoadErrorProps } from './LoadError.tsx';

export interface ReadRecordProps<Record>
  extends Pick<LoadErrorProps, 'title' | 'otherAction' | 'flush'> {
  /** Result of a query hook such as `useDre(period)`. */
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
 * Shows a record, or in its place a placeholder or an error. The previous record stays on screen while the next one
 * loads.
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
        // The page fades only after 300 ms. Most responses arrive earlier, and a fade for such a short time would look
        // like a flicker.
        isPlaceholderData && 'opacity-60 delay-300',
      )}
    >
      {children(data)}
    </div>
  );
}
