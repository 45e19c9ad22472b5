import { Skeleton } from './Skeleton.tsx';

interface ReportSkeletonProps {
  /** Text for screen readers while the report loads. */
  label?: string | undefined;
  tiles?: number | undefined;
}

/** Shows placeholders while a report loads: a row of figures above a chart. */
export function ReportSkeleton({ label = 'Carregando', tiles = 4 }: ReportSkeletonProps) {
  return (
    <div role="status" aria-label={label} className="grid gap-4">
      {tiles > 0 && (
        <div className="grid grid-cols-2 gap-3 lg:grid-cols-4">
          {Array.from({ length: tiles }, (_, tile) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the tiles are all alike
            <Skeleton key={tile} className="h-28 rounded-2xl" />
          ))}
        </div>
      )}
      <Skeleton className="h-80 rounded-2xl" />
    </div>
  );
}
