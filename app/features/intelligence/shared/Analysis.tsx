import type { AnalysisInfo } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { LoadError } from '#core/page/LoadError.tsx';
import { AnalysisToolbar } from './AnalysisToolbar.tsx';
import { TabSkeleton } from './TabSkeleton.tsx';

interface AnalysisProps<Data> {
  /** The analysis, in whatever state it is. */
  query: {
    data: Data | undefined;
    error: Error | null;
    refetch: () => unknown;
    /** What is on screen belongs to another period, until the right one is here. */
    isPlaceholderData: boolean;
  };
  /** What is analysed, at the left of the toolbar. */
  controls?: ReactNode;
  /** It begins with a chart. */
  chart?: boolean | undefined;
  children: (data: Data) => ReactNode;
}

/** A tab with one analysis. A failure takes its place only when there is nothing to show. */
export function Analysis<Data extends Pick<AnalysisInfo, 'generatedAt'>>({
  query: { data, error, refetch, isPlaceholderData },
  controls,
  chart,
  children,
}: AnalysisProps<Data>) {
  if (!data && !error) return <TabSkeleton chart={chart} />;
  return (
    <div className="grid grid-cols-1 gap-4">
      <AnalysisToolbar info={data}>{controls}</AnalysisToolbar>
      {data ? (
        <div
          aria-busy={isPlaceholderData}
          className={cx(
            'grid grid-cols-1 gap-4 transition-opacity duration-200',
            isPlaceholderData && 'opacity-60',
          )}
        >
          {children(data)}
        </div>
      ) : (
        <LoadError error={error} onRetry={refetch} />
      )}
    </div>
  );
}
