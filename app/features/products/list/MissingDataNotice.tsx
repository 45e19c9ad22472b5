import { countLabel } from '@torvi/contracts';
import { Chip } from '@torvi/ui';
import type { MissingDataFilter } from './itemFilters.ts';

interface MissingDataNoticeProps {
  filter: MissingDataFilter;
  /** How many products lack it. */
  found: number;
  onRemove: () => void;
}

/** Says why the list is short, and takes the filter off again. */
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
