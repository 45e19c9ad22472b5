import {
  type CoverageStatus,
  coverageStatuses,
  coverageStatusMeta,
  formatInteger,
} from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { coverageStatusStyles } from './coverageStatuses.ts';

interface CoverageCountsBarProps {
  counts: Readonly<Record<CoverageStatus, number>>;
  /** Tells whether to highlight a status. The other statuses are faded. Undefined: no status is faded. */
  stands?: ((status: CoverageStatus) => boolean) | undefined;
}

/** Shows how many variants have each stock status, as one bar with coloured segments. */
export function CoverageCountsBar({ counts, stands = () => true }: CoverageCountsBarProps) {
  const drawn = coverageStatuses.filter((status) => counts[status] > 0);
  return (
    <div
      role="img"
      aria-label={drawn
        .map((status) => `${coverageStatusMeta[status].label}: ${formatInteger(counts[status])}`)
        .join(', ')}
      className="flex h-3 gap-0.5 overflow-clip rounded-full"
    >
      {drawn.map((status) => (
        <span
          key={status}
          style={{ flexGrow: counts[status], background: coverageStatusStyles[status].color }}
          className={cx(
            'min-w-1 basis-0 transition-opacity duration-200',
            !stands(status) && 'opacity-25',
          )}
        />
      ))}
    </div>
  );
}
