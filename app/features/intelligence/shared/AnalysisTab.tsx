import type { AnalysisInfo } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { ReadRecord, type ReadRecordProps } from '#core/page/ReadRecord.tsx';
import { AnalysisToolbar } from './AnalysisToolbar.tsx';
import { TabSkeleton } from './TabSkeleton.tsx';

interface AnalysisTabProps<Data> extends Pick<ReadRecordProps<Data>, 'otherAction'> {
  query: ReadRecordProps<Data>['read'];
  /** Controls at the left of the toolbar, such as the period. */
  controls?: ReactNode;
  /** Whether the analysis begins with a chart. The skeleton then begins with the placeholder of a chart. */
  chart?: boolean | undefined;
  children: (data: Data) => ReactNode;
}

/**
 * Lays out a tab with one analysis. An error message replaces the analysis only if there is no earlier data to show.
 */
export function AnalysisTab<Data extends Pick<AnalysisInfo, 'generatedAt'>>({
  query,
  controls,
  chart,
  otherAction,
  children,
}: AnalysisTabProps<Data>) {
  const { data, error } = query;
  if (!data && !error) return <TabSkeleton chart={chart} />;
  return (
    <div className="grid grid-cols-1 gap-4">
      <AnalysisToolbar info={data}>{controls}</AnalysisToolbar>
      <ReadRecord read={query} skeleton={null} otherAction={otherAction}>
        {(known) => <div className="grid grid-cols-1 gap-4">{children(known)}</div>}
      </ReadRecord>
    </div>
  );
}
