import { cx, ReportSkeleton, Skeleton } from '@torvi/ui';
import { type PageScaffoldProps, pageWidths } from './PageScaffold.tsx';

const rows = Array.from({ length: 7 }, (_, row) => row);

/** Placeholders for each kind of page. Also used by areas that show their own frame while a page's code loads. */
export const pageOutlines = {
  list: <ListOutline />,
  form: <FormOutline />,
  /** Form with a second column, such as a preview. */
  formWithAside: (
    <div className="grid grid-cols-1 items-start gap-4 lg:grid-cols-[minmax(0,1fr)_23.75rem] lg:gap-5 xl:grid-cols-[minmax(0,1fr)_25rem]">
      <FormOutline />
      <Skeleton className="h-96 rounded-2xl max-lg:hidden" />
    </div>
  ),
  dashboard: <ReportSkeleton />,
};

interface RouteSkeletonProps extends Pick<PageScaffoldProps, 'width'> {
  variant?: keyof typeof pageOutlines | undefined;
}

/**
 * Shows a placeholder while the code of a page loads. `width` must be that of the page, or the content jumps when the
 * page appears.
 */
export function RouteSkeleton({
  variant = 'list',
  width = variant === 'form' ? 'md' : 'xl',
}: RouteSkeletonProps) {
  return (
    <div className="animate-appear">
      <div className="box-content flex h-14 items-center bg-dark px-4 pt-[env(safe-area-inset-top)] max-lg:[--color-surface-3:var(--color-dark-3)] lg:border-b lg:border-line lg:bg-transparent lg:px-6">
        <Skeleton className="h-4 w-32" />
      </div>
      <div className={cx('mx-auto p-4 sm:p-6', pageWidths[width])}>{pageOutlines[variant]}</div>
    </div>
  );
}

function ListOutline() {
  return (
    <div role="status" aria-label="Carregando" className="grid gap-4">
      <Skeleton className="h-11 rounded-lg" />
      <div className="divide-y divide-line rounded-2xl border border-line bg-surface">
        {rows.map((row) => (
          <div key={row} className="flex items-center gap-3 px-4 py-2.5">
            <Skeleton className="size-11 shrink-0 rounded-md" />
            <div className="grid grow gap-2">
              <Skeleton className="h-3.5 w-1/2" />
              <Skeleton className="h-3 w-1/3" />
            </div>
            <Skeleton className="h-3.5 w-16" />
          </div>
        ))}
      </div>
    </div>
  );
}

/** Shows a placeholder for a page with cards of fields. */
export function FormOutline({ label = 'Carregando' }: { label?: string }) {
  return (
    <div role="status" aria-label={label} className="grid gap-4">
      <Skeleton className="my-1 h-3.5 w-4/5" />
      {[4, 2].map((fields) => (
        <div
          key={fields}
          className="divide-y divide-line rounded-2xl border border-line bg-surface"
        >
          <div className="flex items-center gap-3.5 px-4 py-3.5 sm:px-5">
            <Skeleton className="size-10 shrink-0 rounded-lg" />
            <div className="grid grow gap-2">
              <Skeleton className="h-4 w-1/3" />
              <Skeleton className="h-3 w-3/5" />
            </div>
          </div>
          <div className="grid gap-4 p-4 sm:grid-cols-2 sm:px-5">
            {rows.slice(0, fields).map((field) => (
              <div key={field} className="grid gap-2">
                <Skeleton className="h-3.5 w-24" />
                <Skeleton className="h-11 rounded-lg" />
              </div>
            ))}
          </div>
        </div>
      ))}
    </div>
  );
}
