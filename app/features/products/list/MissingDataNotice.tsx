import { countLabel } from '@torvi/contracts';
import { Chip } from '@torvi/ui';
import type { MissingDataFilter } from './itemFilters.ts';

interface MissingDataNoticeProps {
  filter: MissingDataFilter;
  /** Number of products that match the filter. */
  found: number;
  onRemove: () => void;
}

/** Shows the active filter for missing data, with a button that removes the filter. */
export function MissingDataNotice({ filter, found, onRemove }: MissingDataNoticeProps) {
  const { label, hint } = filter;
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-2 px-3 lg:px-0">
      <Chip tone="warning" onRemove={onRemove} removeLabel={`Tirar o filtro ${label}`}>
        {label}
      </Chip>
      {found > 0 && (
        <p className="text-label text-ink-2">
          {countLabel(found, 'produto', 'produtos')}. {hint}
        </p>
      )}
    </div>
  );
}
