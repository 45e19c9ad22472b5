import { PageLoader, Skeleton } from '@torvi/ui';

const navigationRows = Array.from({ length: 9 }, (_, row) => row);

/** Shows a placeholder for the app while the session loads. */
export function BootScreen() {
  return (
    <div className="min-h-dvh lg:pl-64">
      <div className="fixed inset-y-0 left-0 hidden w-64 border-r border-line p-3 lg:block">
        <div className="mb-5 flex items-center gap-2.5 p-1.5">
          <Skeleton className="size-9.5 rounded-lg" />
          <div className="grid gap-1.5">
            <Skeleton className="h-3.5 w-28" />
            <Skeleton className="h-3 w-20" />
          </div>
        </div>
        {navigationRows.map((row) => (
          <div key={row} className="flex h-9 items-center gap-3 px-2.5">
            <Skeleton className="size-5" />
            <Skeleton className="h-3.5 w-32" />
          </div>
        ))}
      </div>
      <div
        data-theme="dark"
        className="box-content flex h-14 items-center bg-dark px-4 pt-[env(safe-area-inset-top)] lg:hidden"
      >
        <Skeleton className="h-4 w-32" />
      </div>
      <div className="hidden h-14 items-center border-b border-line px-6 lg:flex">
        <Skeleton className="h-4 w-32" />
      </div>
      <PageLoader label="Abrindo sua loja..." className="min-h-[60dvh]" />
    </div>
  );
}
