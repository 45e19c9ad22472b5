import { ReportSkeleton, Skeleton } from '@torvi/ui';

const rows = Array.from({ length: 7 }, (_, row) => row);

/** The outline of a screen whose code is on its way. */
export function RouteSkeleton({
  variant = 'list',
}: {
  variant?: 'list' | 'dashboard' | undefined;
}) {
  return (
    <div className="animate-appear">
      <div className="box-content flex h-14 items-center bg-dark px-4 pt-[env(safe-area-inset-top)] max-lg:[--color-surface-3:var(--color-dark-3)] lg:border-b lg:border-line lg:bg-transparent lg:px-6">
        <Skeleton className="h-4 w-32" />
      </div>
      <div className="mx-auto max-w-[64rem] p-4 sm:p-6">
        {variant === 'dashboard' ? <ReportSkeleton /> : <ListOutline />}
      </div>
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
