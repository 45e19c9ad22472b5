import { cx, Skeleton } from '@torvi/ui';
import type { ReactNode } from 'react';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { NotLoaded } from '#core/page/NotLoaded.tsx';

interface AnalysisCellProps<Data> {
  title: string;
  subtitle: string;
  /** URL of the tab with the complete analysis. */
  to: string;
  cta: string;
  query: {
    data: Data | undefined;
    isPending: boolean;
    /** Whether `data` still belongs to the previous period, because the new data is being loaded. */
    isPlaceholderData: boolean;
  };
  children: (data: Data) => ReactNode;
}

/** Shows a short version of one analysis. If loading fails, the other analyses aren't affected. */
export function AnalysisCell<Data>({
  title,
  subtitle,
  to,
  cta,
  query: { data, isPending, isPlaceholderData },
  children,
}: AnalysisCellProps<Data>) {
  return (
    <article className="flex min-w-0 flex-col items-start px-4 py-4 shadow-[-1px_-1px_0_var(--color-line)] sm:px-5">
      <h3 className="font-semibold text-title">{title}</h3>
      <p className="text-caption text-ink-3">{subtitle}</p>
      <div
        aria-busy={isPending || isPlaceholderData}
        className={cx(
          'w-full grow py-3 text-label transition-opacity duration-200',
          isPlaceholderData && 'opacity-60',
        )}
      >
        {data ? children(data) : isPending ? <ToCome /> : <NotLoaded />}
      </div>
      <TextLink to={to} arrow className="text-label">
        {cta}
      </TextLink>
    </article>
  );
}

const ToCome = () => (
  <div className="grid gap-3">
    <Skeleton className="h-16 rounded-lg" />
    <Skeleton className="h-8 rounded-lg" />
  </div>
);
