import { Skeleton } from '@torvi/ui';

/** Layout of the cash register page. On wide screens, earlier sessions stand beside the current one. */
export const cashColumns =
  'grid grid-cols-1 items-start gap-3 pb-4 lg:gap-4 lg:px-6 lg:py-6 xl:grid-cols-[minmax(0,1fr)_24rem]';

/** Placeholder for the cash register while its code or data loads. */
export function CashOutline() {
  return (
    <div className={cashColumns}>
      <DrawerSkeleton />
      <div className="max-lg:px-4">
        <Skeleton className="h-96 rounded-2xl" />
      </div>
    </div>
  );
}

/** Placeholder with the height of an open cash session, the most frequent case. */
function DrawerSkeleton() {
  return (
    <div
      role="status"
      aria-label="Carregando o caixa"
      data-theme="dark"
      className="grid h-97 content-start gap-4 bg-dark px-4 pt-1.5 max-lg:rounded-b-3xl lg:h-60 lg:rounded-3xl lg:p-6"
    >
      <Skeleton className="h-6 w-28 rounded-full" />
      <Skeleton className="h-4 w-56" />
      <Skeleton className="h-11 w-48" />
    </div>
  );
}
