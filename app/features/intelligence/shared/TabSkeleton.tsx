import { Card, ListSkeleton, Skeleton } from '@torvi/ui';

export function TabSkeleton({ chart = false }: { chart?: boolean | undefined }) {
  return (
    <div role="status" aria-label="Carregando" className="grid gap-4">
      <div className="flex justify-between gap-3">
        <Skeleton className="h-9 w-48 rounded-lg" />
        <Skeleton className="h-9 w-32 rounded-lg" />
      </div>
      {chart && <Skeleton className="h-80 rounded-2xl" />}
      <Card aria-hidden="true">
        <ListSkeleton rows={6} />
      </Card>
    </div>
  );
}
