import type { AnalysisInfo } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { ReadRecord, type ReadRecordProps } from '#core/page/ReadRecord.tsx';
import { AnalysisToolbar } from './AnalysisToolbar.tsx';
import { TabSkeleton } from './TabSkeleton.tsx';

interface AnalysisTabProps<Data> extends Pick<ReadRecordProps<Data>, 'otherAction'> {
  query: ReadRecordProps<Data>['read'];
  /** What is analysed, at the left of the toolbar. */
  controls?: ReactNode;
  /** It begins with a chart. */
  chart?: boolean | undefined;
  children: (data: Data) => ReactNode;
}

/** A tab with one analysis. A failure takes its place only when there is nothing to show. */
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
