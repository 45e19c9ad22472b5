/*
 * Renders a centred placeholder box with a decorative icon and a title, plus a second,
 * width-limited line of text if a non-empty description is passed.
 */
import ChartBar from '~icons/ph/chart-bar';

interface ChartEmptyStateProps {
  title: string;
  description?: string | undefined;
}

export function ChartEmptyState({ title, description }: ChartEmptyStateProps) {
  return (
    <div className="grid min-h-40 place-content-center justify-items-center rounded-lg bg-bg p-4 text-center">
      <ChartBar aria-hidden="true" className="mb-2 size-7 text-ink-3" />
      <p className="font-semibold">{title}</p>
      {description && <p className="max-w-sm text-ink-2 text-label text-balance">{description}</p>}
    </div>
  );
}
