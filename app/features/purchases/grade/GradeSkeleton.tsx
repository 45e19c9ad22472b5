import { Skeleton } from '@torvi/ui';

/** Shows a placeholder while a product and its variants are loading. */
export function GradeSkeleton({ label }: { label: string }) {
  return (
    <div role="status" aria-label={label} className="grid gap-4">
      <Skeleton className="h-13 w-full" />
      <Skeleton className="h-44 w-full" />
    </div>
  );
}
